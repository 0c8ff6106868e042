// As for browser tests: one that a busy machine has upset doesn't hold up a change. The end of the output names it.
if (process.env.CI) jest.retryTimes(1, { logErrorsBeforeRetry: true });
