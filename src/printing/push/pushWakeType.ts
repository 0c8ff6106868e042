const NEW_ONLINE_ORDER_PUSH = 'NEW_ONLINE_ORDER';

/** Where the push services wrap what the server sent. */
const WRAPPERS = ['data', 'body', 'notification', 'request', 'content'] as const;

/** The type that the server gave a message: the one nearest to the surface. */
export function extractPushWakeType(message: unknown): string | null {
  const seen = new Set<unknown>();
  const queue = [message];
  for (const value of queue) {
    const record = toRecord(value);
    if (!record || seen.has(record)) continue;
    seen.add(record);
    if (typeof record.type === 'string') return record.type;
    queue.push(...WRAPPERS.map((name) => record[name]));
  }
  return null;
}

export const isNewOnlineOrderPush = (message: unknown) =>
  extractPushWakeType(message) === NEW_ONLINE_ORDER_PUSH;

function toRecord(value: unknown): Record<string, unknown> | null {
  const found = typeof value === 'string' ? parse(value) : value;
  return typeof found === 'object' ? (found as Record<string, unknown> | null) : null;
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
