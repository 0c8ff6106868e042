require('./tests/device/keepInMemory');

// Expo replaces fetch with one that needs the device. Tests talk to a real server instead.
globalThis.fetch = globalThis.originalfetch ?? globalThis.fetch;
