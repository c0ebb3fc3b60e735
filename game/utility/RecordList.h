// Screens that are a title over a list of records.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "RecordCell_ui.h"
#include "RecordDialog_ui.h"
#include "RecordPage_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

/// Two lines of text, and a button when there is something to press.
struct RecordRow {
    std::string name;
    std::string detail;
    std::string button = {};
    std::function<void()> press = {};
};

class RecordCell : public TableViewCell {
public:
    static std::shared_ptr<RecordCell> create(int);
    void refreshCell(const RecordRow& row, int);
    void onActionClick() {
        if (row_.press) row_.press();
    }

    std::shared_ptr<RecordCell_ui> ui;

private:
    RecordRow row_;
};

/// `Ui` is the box or the page that the list stands in.
template <class Ui>
class RecordList : public PopupBaseView {
public:
    using Rows = std::vector<RecordRow>;

    void onEnter() override {
        for (const Notification name : refreshedBy_)
            CCSafeNotificationCenter::observe(this, name, [this] { refresh(); });
    }
    void onCloseBtnClick() { closeSelf(); }
    std::shared_ptr<Ui> ui;

protected:
    /// Lists what `rows` gives, again whenever one of the notifications is posted.
    template <class View>
    static std::shared_ptr<View> build(const std::string& title, std::function<Rows()> rows,
                                       const std::string& whenEmpty,
                                       std::initializer_list<Notification> refreshedBy = {}) {
        auto view = std::make_shared<View>();
        RecordList& list = *view;
        if (!Ui::create(list)) return nullptr;
        if constexpr (requires { list.ui->m_titleLabel; }) list.ui->m_titleLabel->setString(title);
        else list.setTitleName(title);
        list.rows_ = std::move(rows);
        list.whenEmpty_ = whenEmpty;
        list.refresh();
        list.refreshedBy_ = refreshedBy;
        return view;
    }

    void list(Rows rows) {
        ui->m_emptyLabel->setString(rows.empty() ? whenEmpty_ : std::string());
        ui->template setTableViewDataSource<RecordCell>(ui->m_list, std::move(rows));
    }

private:
    void refresh() { list(rows_()); }

    std::function<Rows()> rows_;
    std::string whenEmpty_;
    std::vector<Notification> refreshedBy_;
};

using RecordDialog = RecordList<RecordDialog_ui>;
using RecordPage = RecordList<RecordPage_ui>;
