// The host's hospital: it heals the wounded of `treatList`, all of them in one queue.
#pragma once

class LocalHost;

void openHospital(LocalHost& host);
