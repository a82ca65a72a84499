#pragma once
// Rows of configuration tables, by key or in the file's order. Rows are swapped in whole, and those they replace stay readable
// until the player leaves the world: a pointer into a table is good that long. Data that lives longer keeps ids and looks them
// up. Written by the loading thread at start, afterwards by the main thread alone; no lock.
#include "core/config/Xml.h"
#include "core/text/formatText.h"

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

namespace zav {

enum class Repeated { keepsFirst, keepsLast };  // what a key that comes twice does

// Holds replaced rows until freeRetiredTables(), which leaveWorld() calls.
void retireTable(std::shared_ptr<const void> rows);
void freeRetiredTables();

void logMissing(const std::string& complaint);  // into the log

template <class Container>
class Rows {
public:
    bool empty() const { return rows_->empty(); }
    size_t size() const { return rows_->size(); }
    auto begin() const { return std::as_const(*rows_).begin(); }
    auto end() const { return std::as_const(*rows_).end(); }

    void replace(Container rows)
    {
        if (!rows_->empty()) retireTable(rows_);
        rows_ = std::make_shared<Container>(std::move(rows));
    }
    void clear() { replace({}); }

protected:
    std::shared_ptr<Container> rows_ = std::make_shared<Container>();
};

// Rows by key: for (auto& [id, row] : table) walks them in the order of their keys.
template <class Row, class Key = uint32_t>
class Table : public Rows<std::map<Key, Row>> {
public:
    const Row* find(const Key& key) const
    {
        auto at = this->rows_->find(key);
        return at == this->rows_->end() ? nullptr : &at->second;
    }
    // The same, and a log line when there is none: find(id, "找不到skill %d").
    const Row* find(const Key& key, std::string_view complaint) const
    {
        const Row* row = find(key);
        if (!row) logMissing(formatText(complaint, key));
        return row;
    }
    // For tables of plain numbers and texts: the value, or 0 or "" when there is none.
    template <class... Complaint>
    Row value(const Key& key, Complaint... complaint) const
    {
        const Row* row = find(key, complaint...);
        return row ? *row : Row();
    }
    // The rows that fit, in the order of their keys.
    template <class Fits>
    std::vector<const Row*> select(Fits fits) const
    {
        std::vector<const Row*> found;
        for (auto& [key, row] : *this)
            if (fits(row)) found.push_back(&row);
        return found;
    }

    // Reads every element of a section with Row::read; `key` is the member or function that gives a row's key.
    template <class Section, class KeyOf>
    void read(const Section& section, Repeated repeated, KeyOf key)
    {
        std::map<Key, Row> rows;
        for (XmlRow element : section) {
            Row row = Row::read(element);
            Key k = Key(std::invoke(key, row));
            add(rows, repeated, std::move(k), std::move(row));
        }
        this->replace(std::move(rows));
    }
    // The same for rows that are one value under one key.
    template <class Section>
    void readPairs(const Section& section, Repeated repeated, const char* key, const char* value)
    {
        std::map<Key, Row> rows;
        for (XmlRow element : section) add(rows, repeated, element[key], element[value]);
        this->replace(std::move(rows));
    }

private:
    static void add(std::map<Key, Row>& rows, Repeated repeated, Key key, Row&& row)
    {
        if (repeated == Repeated::keepsLast)
            rows.insert_or_assign(rows.end(), std::move(key), std::move(row));  // most files are in order
        else
            rows.try_emplace(rows.end(), std::move(key), std::move(row));
    }
};

// Rows in the order of the file.
template <class Row>
class OrderedRows : public Rows<std::vector<Row>> {
public:
    const Row& operator[](size_t position) const { return (*this->rows_)[position]; }

    template <class Section>
    void read(const Section& section)
    {
        std::vector<Row> rows;
        for (XmlRow element : section) rows.push_back(Row::read(element));
        this->replace(std::move(rows));
    }
};

// Reads one table file: `store` gets its root. False, with everything as it was, when the file is missing or damaged.
inline constexpr std::string_view kParsed = "********************%s loaded complete and had parsed!";
bool readTable(const std::string& file, const std::function<void(XmlRow root)>& store, std::string_view completed = kParsed);

}  // namespace zav
