const preset = require('jest-expo/android/jest-preset');

const ReactNativeEnvironment = require(preset.testEnvironment);

// A worker has nothing open by now, and would spend a second on giving back its memory. Jest waits for half of one.
process.once('beforeExit', () => process.exit());

/**
 * What a test file starts ends with it, as if its app was closed: no timer goes on, and what it has asked for is
 * answered no more. Otherwise Jest would wait for minutes, and the app go on with work that nobody looks at.
 */
module.exports = class TestEnvironment extends ReactNativeEnvironment {
  timers = new Set();
  isOver = false;

  async setup() {
    await super.setup();
    const { setTimeout, setInterval, fetch } = this.global;
    this.global.setTimeout = (callback, ...rest) => {
      const timer = setTimeout(
        (...values) => {
          this.timers.delete(timer);
          callback(...values);
        },
        ...rest,
      );
      this.timers.add(timer);
      return timer;
    };
    this.global.setInterval = (...rest) => {
      const timer = setInterval(...rest);
      this.timers.add(timer);
      return timer;
    };
    this.global.fetch = (...request) =>
      new Promise((resolve, reject) => {
        const unlessOver = (settle) => (outcome) => this.isOver || settle(outcome);
        fetch(...request).then(unlessOver(resolve), unlessOver(reject));
      });
  }

  handleTestEvent({ name }) {
    if (name !== 'run_finish') return;
    this.isOver = true;
    for (const timer of this.timers) clearInterval(timer);
  }
};
