#pragma once
// What the practice server remembers across restarts is plain structs that name their members once:
//
//     struct Bag {
//         std::vector<Item> items;
//         int sorted = 0;
//         SAVED(items, sorted)
//     };
//
// Members may be numbers, enums, texts, such structs, and vectors, sets, arrays and maps of these. A member that an older file
// lacks keeps its default.
#include "core/data/RewardVO.h"
#include "engine/io/Json.h"

#include <filesystem>
#include <tuple>

#define SAVED(...)                                          \
    static constexpr std::string_view names = #__VA_ARGS__; \
    auto members() { return std::tie(__VA_ARGS__); }        \
    auto members() const { return std::tie(__VA_ARGS__); }

namespace zav::sandbox {

std::string takeName(std::string_view& names);  // the first of "a, b, c"

// The object in a file of the world's own; null when there is none. A damaged file is kept beside its place, and the player
// told.
engine::Json readSaved(const std::filesystem::path& file);

template <class T>
engine::Json toJson(const T& value)
{
    using engine::Json;
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return int64_t(value);
    } else if constexpr (std::is_same_v<T, std::string>) {
        return value;
    } else if constexpr (std::is_same_v<T, RewardVO>) {
        return toJson(std::vector<uint32_t>{value.id, value.type, value.value, value.count, value.extra});
    } else if constexpr (requires { value.members(); }) {
        Json all = Json::object();
        std::string_view names = T::names;
        std::apply([&](const auto&... member) { (all.set(takeName(names), toJson(member)), ...); }, value.members());
        return all;
    } else {
        Json all = Json::array();
        if constexpr (requires { value.second; })
            all.add(toJson(value.first)), all.add(toJson(value.second));
        else
            for (const auto& one : value) all.add(toJson(one));
        return all;
    }
}

template <class T>
void fromJson(const engine::Json& saved, T& value)
{
    if (saved.kind() == engine::Json::Kind::null) return;
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        value = T(saved.integer());
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = saved.text();
    } else if constexpr (std::is_same_v<T, RewardVO>) {
        const auto field = [&](size_t i) { return uint32_t(saved.at(i).integer()); };
        value = {field(0), uint8_t(field(1)), field(2), field(3), field(4)};
    } else if constexpr (requires { value.members(); }) {
        std::string_view names = T::names;
        std::apply([&](auto&... member) { (fromJson(saved[takeName(names)], member), ...); }, value.members());
    } else if constexpr (requires { value.second; }) {
        fromJson(saved.at(0), value.first), fromJson(saved.at(1), value.second);
    } else if constexpr (requires { value.clear(); }) {
        value.clear();
        for (const auto& [_, element] : saved.members()) {
            if constexpr (requires { typename T::mapped_type; }) {
                typename T::key_type key{};
                fromJson(element.at(0), key);
                fromJson(element.at(1), value[key]);
            } else {
                typename T::value_type one{};
                fromJson(element, one);
                value.insert(value.end(), std::move(one));
            }
        }
    } else {
        for (size_t i = 0; i < value.size(); ++i) fromJson(saved.at(i), value[i]);
    }
}

}  // namespace zav::sandbox
