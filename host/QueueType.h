// Kinds of work queues, by the numbers of the host and the server.
#pragma once

enum QueueType : int {
    TYPE_BUILDING = 0,
    TYPE_SCIENCE = 1,
    TYPE_HOSPITAL = 2,
    TYPE_MARCH = 3,
    TYPE_FORGE = 4,
    TYPE_MATE = 5,  ///< the material workshop
    TYPE_HIGHTECH = 6,
    TYPE_NEWARMY = 17,
    TYPE_NEWARMY_CURE = 18,
};

/// The queue id that stands for no queue.
constexpr int QID_MAX = 32767;
