// Reports of the fights on the dragons' battlefield, as the game server keeps them for whoever watched.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

// Answers two commands about battle reports from the "reports" array of one object's data, and
// adds nothing when the host has no sample data. The array is read again for each request, so a
// changed report shows in the next answer. The detail command compares ids as integers and turns
// the first match into a letter of sides, figures and story.
void addDragonField(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto field = std::make_shared<LocalObject>("DragonField");
    host.add(field);
    const auto reports = [field = field.get()] { return field->data.array("reports"); };
    host.server().handle("obreport.list", [reports](const Dictionary&) { return Dictionary{{"list", reports()}}; });
    host.server().handle("obreport.detail", [reports](const Dictionary& params) -> Value {
        for (const Value& value : reports()) {
            const Dictionary report = value.dictionary();
            if (report.integer("id") != params.integer("id")) continue;
            const std::string sides = report.text("atkAbbr") + " - " + report.text("defAbbr");
            const std::string numbers = getLang("115341", CC_CMDITOA(report["sumKill"]), CC_CMDITOA(report["sumDead"]));
            return Dictionary{{"uid", "ob" + report.text("id")}, {"fromName", sides}, {"contents", numbers + "\n\n" + report.text("story")}, {"createTime", report["createTime"]}};
        }
        // An id that no report carries ends here, as does an empty array.
        return refusal("field_report_gone");
    });
}
