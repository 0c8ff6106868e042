/** What is read of the router's state: navigators within the entries of other navigators. */
export type NavigatorState = {
  readonly key?: string;
  /** The focused entry, by default the last one. */
  readonly index?: number;
  readonly routes: readonly StackEntry[];
};

type StackEntry = {
  readonly name: string;
  readonly params?: object;
  readonly state?: NavigatorState;
};

type SectionPlan = {
  /** How many entries each navigator drops, the outermost first. */
  readonly pops: readonly { target: string; count: number }[];
  /** Dropping them shows the wanted screen; otherwise only the stack it belongs on. */
  readonly reached: boolean;
};

export const pathSegments = (path: string) => path.split('/').filter(Boolean);

/**
 * The way back to a screen that lies on some stack, or else to the stack that it belongs on. Null when
 * there is neither.
 */
export function planSectionNavigation(
  state: NavigatorState,
  segments: readonly string[],
): SectionPlan | null {
  const { key, routes, index: focused = routes.length - 1 } = state;
  let wayThere: SectionPlan | null = null;
  for (let index = focused; index >= 0; index--) {
    const entry = routes[index];
    const inner = entry && planWithin(entry, segments);
    const count = focused - index;
    // A navigator that was never drawn has no key yet, and can't be told anything.
    if (!inner || (count > 0 && !key)) continue;
    const plan = {
      ...inner,
      pops: key && count > 0 ? [{ target: key, count }, ...inner.pops] : inner.pops,
    };
    if (plan.reached) return plan;
    wayThere ??= plan;
  }
  return wayThere;
}

function planWithin(entry: StackEntry, segments: readonly string[]): SectionPlan | null {
  const rest = segmentsBelow(entry, segments);
  if (!rest) return null;
  if (!entry.state) return rest.length === 0 ? { pops: [], reached: true } : null;
  return planSectionNavigation(entry.state, rest) ?? { pops: [], reached: false };
}

/** The part of a path that is left after an entry's own, or null when the path does not lead there. */
function segmentsBelow({ name, params }: StackEntry, segments: readonly string[]) {
  const parts = pathSegments(name).filter((part) => part !== 'index' && !isGroup(part));
  const isOnTheWay = parts.every((part, position) => {
    const parameter = /^\[(\w+)\]$/.exec(part)?.[1];
    const expected = parameter ? readParam(params, parameter) : part;
    return expected === segments[position];
  });
  return isOnTheWay ? segments.slice(parts.length) : null;
}

/** "(app)" and "__root" hold screens without being part of their paths. */
const isGroup = (part: string) => part.startsWith('(') || part.startsWith('__');

const readParam = (params: object | undefined, name: string): unknown =>
  params && Object.entries(params).find(([key]) => key === name)?.[1];
