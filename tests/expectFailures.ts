/**
 * For tests in which something is refused or lost on purpose: the app writes that to the console, for developers.
 * Whatever else is written there still shows. Answers what ends it.
 */
export function expectFailures() {
  // biome-ignore lint/suspicious/noConsole: for what nobody expects
  const write = console.error;
  if (jest.isMockFunction(write)) return () => {};
  const written = jest.spyOn(console, 'error').mockImplementation((...texts) => {
    if (texts[0] !== '[error]') write(...texts);
  });
  return () => written.mockRestore();
}
