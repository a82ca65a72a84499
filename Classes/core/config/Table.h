#pragma once
// Rows of a configuration table by key. A table is swapped in whole, and the rows it replaces stay readable until the player
// leaves the world: a pointer into a table is good that long. Data that lives longer keeps ids and looks them up.
#include "core/config/Xml.h"

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

namespace zav {

enum class Repeated { keepsFirst, keepsLast };  // what a key that comes twice does

// Holds replaced rows until freeRetiredTables().
void retireTable(std::shared_ptr<const void> rows);
void freeRetiredTables();

template <class Row, class Key = int32_t>
class Table {
public:
    using Rows = std::map<Key, Row>;

    const Row* find(const Key& key) const
    {
        auto at = rows_->find(key);
        return at == rows_->end() ? nullptr : &at->second;
    }
    bool empty() const { return rows_->empty(); }
    size_t size() const { return rows_->size(); }
    auto begin() const { return std::as_const(*rows_).begin(); }
    auto end() const { return std::as_const(*rows_).end(); }

    void replace(Rows rows)
    {
        if (!rows_->empty()) retireTable(rows_);
        rows_ = std::make_shared<Rows>(std::move(rows));
    }
    void clear() { replace({}); }

    // Reads every child element of a section with Row::read; `key` is the member or function that gives a row's key.
    template <class KeyOf>
    void read(const XmlRow& section, Repeated repeated, KeyOf key)
    {
        Rows rows;
        for (XmlRow element : section) {
            Row row = Row::read(element);
            Key k = Key(std::invoke(key, row));
            if (repeated == Repeated::keepsLast)
                rows.insert_or_assign(k, std::move(row));
            else
                rows.try_emplace(k, std::move(row));
        }
        replace(std::move(rows));
    }

private:
    std::shared_ptr<Rows> rows_ = std::make_shared<Rows>();
};

}  // namespace zav
