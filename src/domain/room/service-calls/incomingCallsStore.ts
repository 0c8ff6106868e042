import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { hapticTap } from '@/core/haptics/haptics';
import type { ServiceCallEvent } from './serviceCallEvents';

export type IncomingCall = ServiceCallEvent & {
  /** Silenced on this device, until it rings again. */
  dismissed: boolean;
  /** It rang while this device couldn't hear it, and makes no sound any more. */
  isQuiet?: true;
};

/** The calls that ring for this device's user and that nobody has answered, in the order they came. */
const useStore = create<{ calls: readonly IncomingCall[] }>(() => ({ calls: [] }));

/** An older answer of the service must not bring them back. */
const ended = new Set<string>();

type MissedCalls = {
  /** Those that ring for this device's user. */
  ringing: readonly ServiceCallEvent[];
  /** All that nobody attends yet. */
  waiting: readonly string[];
  known: readonly string[];
};

const update = (change: (calls: readonly IncomingCall[]) => readonly IncomingCall[]) =>
  useStore.setState(({ calls }) => ({ calls: change(calls) }));

export const incomingCallsStore = {
  /** A call that rings again keeps its place, and shows even if it was silenced. */
  upsert(event: ServiceCallEvent) {
    const next = { ...event, dismissed: false };
    ended.delete(event.callId);
    const isKnown = useStore.getState().calls.some(({ callId }) => callId === event.callId);
    update((calls) =>
      isKnown
        ? calls.map((call) => (call.callId === event.callId ? next : call))
        : [...calls, next],
    );
    if (!isKnown) hapticTap();
  },
  /** Takes over what a look at the service tells, which began when this device knew `known`. */
  catchUp({ ringing, waiting, known }: MissedCalls) {
    update((calls) => {
      const ids = calls.map(({ callId }) => callId);
      const isNews = ({ callId }: ServiceCallEvent) => !ids.includes(callId) && !ended.has(callId);
      return [
        ...ringing
          .filter(isNews)
          .map((call) => ({ ...call, dismissed: false, isQuiet: true as const })),
        ...calls.filter(({ callId }) => waiting.includes(callId) || !known.includes(callId)),
      ];
    });
  },
  knownIds: () => useStore.getState().calls.map(({ callId }) => callId),
  remove(id: string) {
    ended.add(id);
    incomingCallsStore.forget(id);
  },
  /** Gone from here until the next look at the service, which shows whether the guest still waits. */
  forget: (id: string) => update((calls) => calls.filter(({ callId }) => callId !== id)),
  dismiss: (id: string) =>
    update((calls) =>
      calls.map((call) => (call.callId === id ? { ...call, dismissed: true } : call)),
    ),
  clearAll: () => update(() => []),
};

/** Those that still ask for an answer here. */
export const useIncomingCalls = () =>
  useStore(useShallow(({ calls }) => calls.filter(({ dismissed }) => !dismissed)));
