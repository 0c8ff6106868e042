/** A part of the app whose code is not there from the start. In a browser its file may get lost. */
export type LateCode<Part> = {
  /** Undefined until it has arrived. */
  get: () => Part | undefined;
  /** Answers whether it is there. What was lost is asked for again. */
  fetch: () => Promise<boolean>;
};

const parts: LateCode<unknown>[] = [];
const lost = new Set<LateCode<unknown>>();
const listeners = new Set<() => void>();

/** `request` may answer at once what the app holds already. */
export function lateCode<Part>(request: () => Part | Promise<Part>): LateCode<Part> {
  let arrived: Part | undefined;
  const part: LateCode<Part> = {
    get: () => arrived,
    async fetch() {
      if (arrived) return true;
      try {
        const answer = request();
        arrived = answer instanceof Promise ? await answer : answer;
        lost.delete(part);
        for (const listener of listeners) listener();
        return true;
      } catch {
        lost.add(part);
        return false;
      }
    },
  };
  parts.push(part);
  return part;
}

/** Code that has arrived may bring further parts, which join the end. */
export const allLateCode: readonly LateCode<unknown>[] = parts;

export function subscribeToLateCode(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function fetchLostCode() {
  for (const part of lost) void part.fetch();
}
