/** A part of the app whose code is not there from the start. In a browser its file may get lost. */
export type LateCode<Part> = {
  /** Undefined until it has arrived. */
  get: () => Part | undefined;
  /** Answers whether it is there. What was lost is asked for again. */
  fetch: () => Promise<boolean>;
};

const parts: LateCode<unknown>[] = [];
const onTheWay = new Set<Promise<boolean>>();
const lost = new Set<LateCode<unknown>>();
const listeners = new Set<() => void>();

/** `request` may answer at once what the app holds already. */
export function lateCode<Part>(request: () => Part | Promise<Part>): LateCode<Part> {
  let arrived: Part | undefined;
  async function bring() {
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
  }
  const part: LateCode<Part> = {
    get: () => arrived,
    async fetch() {
      if (arrived) return true;
      const arrival = bring();
      onTheWay.add(arrival);
      return arrival.finally(() => onTheWay.delete(arrival));
    },
  };
  parts.push(part);
  return part;
}

/** Code that has arrived may bring further parts, which join the end. */
export const allLateCode: readonly LateCode<unknown>[] = parts;

/** Resolves when all that was asked for by now has arrived, or is lost. */
export const whenArrived = () => Promise.all(onTheWay);

export function subscribeToLateCode(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function fetchLostCode() {
  for (const part of lost) void part.fetch();
}
