// Kinds of mails that have a look of their own.
#pragma once

enum MailType : int {
    MAIL_DETECT = 8,  ///< the player was scouted
};
