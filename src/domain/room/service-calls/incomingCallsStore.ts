import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { hapticTap } from '@/core/haptics/haptics';
import type { ServiceCallEvent } from './serviceCallEvents';

export type IncomingCall = ServiceCallEvent & {
  /** Silenced on this device, until it rings again. */
  dismissed: boolean;
};

/** The calls that rang on this device and that nobody has answered, in the order they came. */
const useStore = create<{ calls: readonly IncomingCall[] }>(() => ({ calls: [] }));

const update = (change: (calls: readonly IncomingCall[]) => readonly IncomingCall[]) =>
  useStore.setState(({ calls }) => ({ calls: change(calls) }));

export const incomingCallsStore = {
  /** A call that rings again keeps its place, and shows even if it was silenced. */
  upsert(event: ServiceCallEvent) {
    const next = { ...event, dismissed: false };
    const isKnown = useStore.getState().calls.some(({ callId }) => callId === event.callId);
    update((calls) =>
      isKnown
        ? calls.map((call) => (call.callId === event.callId ? next : call))
        : [...calls, next],
    );
    if (!isKnown) hapticTap();
  },
  remove: (id: string) => update((calls) => calls.filter(({ callId }) => callId !== id)),
  dismiss: (id: string) =>
    update((calls) =>
      calls.map((call) => (call.callId === id ? { ...call, dismissed: true } : call)),
    ),
  clearAll: () => update(() => []),
};

/** Those that still ask for an answer here. */
export const useIncomingCalls = () =>
  useStore(useShallow(({ calls }) => calls.filter(({ dismissed }) => !dismissed)));
