// Where events and their boxes stand, by the numbers of the host and the server.
#pragma once

/// Where an event stands.
enum ActivityStage : int {
    ActivityStage_Comming = 0,
    ActivityStage_Running = 1,
    ActivityStage_Preparing = 2,
};

/// What a box on a progress bar offers.
enum BoxState : int {
    BOX_UN_COMPLETE = 0,
    BOX_COMPLETE = 1,
    BOX_GET_REWARD = 2,
};
