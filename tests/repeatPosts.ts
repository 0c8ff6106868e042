/**
 * Every POST goes out twice, and the second answer counts: systems do so when a line breaks. `mockRestore`
 * ends it, or so many of them.
 */
export function repeatPosts(times = Number.POSITIVE_INFINITY) {
  const { fetch } = globalThis;
  let left = times;
  return jest.spyOn(globalThis, 'fetch').mockImplementation(async (...call) => {
    if (call[1]?.method === 'POST' && left > 0) {
      left -= 1;
      await fetch(...call);
    }
    return fetch(...call);
  });
}
