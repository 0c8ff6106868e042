import type { NfcChip } from '@/domain/room/nfc-tags/nfcChips';

/** A QR point whose link goes on a tag. */
export type NfcWriteTarget = {
  id: string;
  name: string;
  url: string;
  /** Its branch, which has the passwords. */
  locationId: string | null;
};

export type NfcWriteFailure =
  | { code: 'NO_TARGETS' | 'NFC_DISABLED' | 'TAG_READ_ONLY' | 'TAG_NOT_NDEF' }
  | { code: 'NFC_UNAVAILABLE' | 'WRITE_FAILED'; detail: string }
  /** In bytes. */
  | { code: 'TAG_TOO_SMALL'; needed: number; capacity: number };

/** A run over one or more points, with a tag for each. */
export type NfcWriteSession = {
  phase: 'IDLE' | 'WAITING' | 'WRITING' | 'LOCKING' | 'TAG_OK' | 'ERROR' | 'FINISHED';
  targets: readonly NfcWriteTarget[];
  /** Of the present target. */
  index: number;
  /** Each tag is made read-only after writing. */
  lock: boolean;
  /** Of the tag at the phone. */
  chip: NfcChip | null;
  error: NfcWriteFailure | null;
  /** Written, yet anybody can still change it. */
  warning: 'LOCK_FAILED' | null;
  /** The ids of the targets that were written. */
  ok: readonly string[];
  /** Those given up after an error. */
  failed: readonly string[];
};

export type NfcWriteEvent =
  | { type: 'START'; targets: readonly NfcWriteTarget[]; lock: boolean }
  | { type: 'TAG_FOUND'; chip: NfcChip }
  | { type: 'WRITTEN' | 'LOCKED' | 'LOCK_FAILED' | 'RETRY' | 'NEXT' | 'CANCEL' }
  | { type: 'FAILED'; failure: NfcWriteFailure };

export const IDLE_NFC_SESSION: NfcWriteSession = {
  phase: 'IDLE',
  targets: [],
  index: 0,
  lock: false,
  chip: null,
  error: null,
  warning: null,
  ok: [],
  failed: [],
};

export const currentNfcTarget = ({ targets, index }: NfcWriteSession) => targets[index] ?? null;

/** Answers the session itself where an event doesn't apply to its phase. */
export function nfcWriteReducer(session: NfcWriteSession, event: NfcWriteEvent): NfcWriteSession {
  const { phase } = session;
  switch (event.type) {
    case 'START':
      return begin(event.targets, event.lock);
    case 'TAG_FOUND':
      return phase === 'WAITING' ? { ...session, phase: 'WRITING', chip: event.chip } : session;
    case 'WRITTEN':
      if (phase !== 'WRITING') return session;
      return session.lock ? { ...session, phase: 'LOCKING' } : succeed(session);
    case 'LOCKED':
      return phase === 'LOCKING' ? succeed(session) : session;
    case 'LOCK_FAILED':
      return phase === 'LOCKING' ? { ...succeed(session), warning: 'LOCK_FAILED' } : session;
    case 'FAILED':
      if (phase === 'IDLE' || phase === 'FINISHED') return session;
      return { ...session, phase: 'ERROR', error: event.failure };
    case 'RETRY':
      if (phase !== 'ERROR') return session;
      return { ...session, phase: 'WAITING', error: null, chip: null };
    case 'NEXT':
      if (phase === 'TAG_OK') return advance(session);
      if (phase !== 'ERROR') return session;
      return advance({ ...session, failed: withCurrent(session, session.failed) });
    case 'CANCEL':
      if (phase === 'IDLE') return session;
      return { ...session, phase: 'FINISHED', chip: null, warning: null };
  }
}

function begin(targets: readonly NfcWriteTarget[], lock: boolean): NfcWriteSession {
  const run = { ...IDLE_NFC_SESSION, targets, lock };
  if (targets.length === 0) return { ...run, phase: 'ERROR', error: { code: 'NO_TARGETS' } };
  return { ...run, phase: 'WAITING' };
}

const succeed = (session: NfcWriteSession): NfcWriteSession => ({
  ...session,
  phase: 'TAG_OK',
  ok: withCurrent(session, session.ok),
});

function advance(session: NfcWriteSession): NfcWriteSession {
  const rest = { ...session, chip: null, error: null, warning: null };
  const isLast = session.index + 1 >= session.targets.length;
  if (isLast) return { ...rest, phase: 'FINISHED' };
  return { ...rest, phase: 'WAITING', index: session.index + 1 };
}

function withCurrent(session: NfcWriteSession, ids: readonly string[]) {
  const id = currentNfcTarget(session)?.id;
  return id === undefined || ids.includes(id) ? ids : [...ids, id];
}
