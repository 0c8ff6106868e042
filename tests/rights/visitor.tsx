import { notifyManager } from '@tanstack/react-query';
import { create, type ReactTestInstance, type ReactTestRenderer } from 'react-test-renderer';
import { queryClient } from '@/core/cache/queryClient';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import type { startTestShift } from '../startTestShift';
import { Frame, openRoute } from './OnePage';
import { isControl, nameOf, offeredParts } from './offeredParts';
import type { Place, Sheet } from './Place';
import { FRIDAY_NOON } from './startLunch';

/** What stands around every page and sheet. */
const FRAME = /^(Atrás o menú|Cerrar|Cerrar menú|Cerrar aviso|Avisos|\d+ aviso\(s\)\..*)$/;

/** Longer than anything waits before it is offered or taken back. */
const REST_MS = 1500;

/** Code that loads on demand is compiled first on a new machine. */
const LONGEST_MS = 120_000;

export const withoutThose = (all: Iterable<string>, those: ReadonlySet<string>) =>
  new Set([...all].filter((one) => !those.has(one)));

/** Those of the app that have no answer yet. */
let requests = 0;
const send = globalThis.fetch;
globalThis.fetch = async (...request) => {
  requests++;
  try {
    // Connections close while code that loads on demand is compiled.
    const answer = await send(...request).catch(() => send(...request));
    const body = await answer.arrayBuffer();
    return new Response(body.byteLength > 0 ? body : null, answer);
  } finally {
    requests--;
  }
};

/** A read that failed isn't waited for: its next try takes time. */
const isWaiting = () =>
  requests > 0 ||
  queryClient.isFetching({ predicate: ({ state }) => state.fetchFailureCount === 0 }) > 0;

const turn = () => new Promise((resolve) => setImmediate(resolve));

/** Opens pages and sheets, and reads what they offer: actions by their names, texts in quotes. */
export function createVisitor(
  { wrapper: Queries }: Awaited<ReturnType<typeof startTestShift>>,
  withoutData: (name: string) => string,
) {
  // The app draws by itself here, as it does on a device.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  notifyManager.setNotifyFunction((notify) => notify());
  let app: ReactTestRenderer | undefined;
  /** What stood on the page before a part of it was opened. */
  let around: ReadonlySet<string> = new Set();

  function leave() {
    app?.unmount();
    app = undefined;
    around = new Set();
    useActiveOrderStore.getState().clearOrder();
    checkoutStore.setState(checkoutStore.getInitialState());
  }

  function look() {
    const { actions, texts } = offeredParts([app?.toJSON() ?? []].flat());
    const offered = actions.filter((name) => !FRAME.test(name)).map(withoutData);
    const told = texts.map(withoutData).filter((text) => /\p{L}/u.test(text));
    return new Set([...offered.filter(Boolean), ...told.map((text) => `“${text}”`)]);
  }

  /** Reads once nothing changes any more. Time passes only while no answer is awaited. */
  async function read() {
    let found = new Set<string>();
    const begun = performance.now();
    for (let isAtRest = false; !isAtRest; ) {
      if (performance.now() - begun > LONGEST_MS) throw new Error('The page never comes to rest');
      await turn();
      await turn();
      if (isWaiting()) continue;
      jest.advanceTimersByTime(REST_MS);
      await turn();
      const now = look();
      isAtRest = [...now].join() === [...found].join() && !isWaiting();
      found = now;
    }
    jest.setSystemTime(FRIDAY_NOON);
    return withoutThose(found, around);
  }

  /** Answers whether there is something of that name to press, or to write into. */
  function touch(name: string | RegExp, text?: string) {
    const fits = (part: ReactTestInstance) => {
      if (typeof part.type !== 'string' || !isControl(part)) return false;
      return typeof name === 'string' ? nameOf(part) === name : name.test(nameOf(part));
    };
    const does = text === undefined ? 'onPress' : 'onChangeText';
    let control = app?.root.findAll(fits).at(-1) ?? null;
    while (control && !control.props[does]) control = control.parent;
    control?.props[does](text);
    return control !== null;
  }

  return {
    read,
    leave,
    /** Null where there is nothing to open it with. */
    async visit({ path }: Place, sheet?: Sheet) {
      leave();
      const Page = openRoute(path);
      app = create(
        <Queries>
          <Frame>
            <Page />
          </Frame>
        </Queries>,
      );
      let found = await read();
      for (const step of sheet?.steps ?? []) {
        if (typeof step === 'function') step();
        else if (!(typeof step === 'object' && 'length' in step ? touch(...step) : touch(step)))
          return null;
        if (sheet?.isPart) around = found;
        found = await read();
      }
      return found;
    },
  };
}
