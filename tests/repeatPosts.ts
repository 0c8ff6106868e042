/**
 * Every POST goes out twice, and the second answer counts: systems do so when a line breaks. `mockRestore`
 * ends it.
 */
export function repeatPosts() {
  const { fetch } = globalThis;
  return jest.spyOn(globalThis, 'fetch').mockImplementation(async (...call) => {
    if (call[1]?.method === 'POST') await fetch(...call);
    return fetch(...call);
  });
}
