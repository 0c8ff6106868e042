import { createStore } from 'zustand';
import type { NfcTagKey } from '@/domain/room/nfc-tags/types';
import type { NfcSupport } from './nfcSupport';
import {
  currentNfcTarget,
  IDLE_NFC_SESSION,
  type NfcWriteEvent,
  type NfcWriteSession,
  type NfcWriteTarget,
  nfcWriteReducer,
} from './nfcWriteSession';
import { type PassedTag, writeNfcTag } from './writeNfcTag';

type NfcKeysByBranch = ReadonlyMap<string, readonly NfcTagKey[]>;

type NfcWriterState = {
  session: NfcWriteSession;
  /** Why the tag that was held to the phone last was left alone. */
  passedTag: PassedTag | null;
};

export type NfcTagWriter = ReturnType<typeof createNfcTagWriter>;

/** Leads through a run, one tag at a time. It never goes on to the next one by itself. */
export function createNfcTagWriter(support: NfcSupport) {
  const store = createStore<NfcWriterState>()(() => ({
    session: IDLE_NFC_SESSION,
    passedTag: null,
  }));
  const writtenTags = new Set<string>();
  const questionedTags = new Map<string, string>();
  let keysByBranch: NfcKeysByBranch = new Map();
  /** What was begun in an earlier turn has nothing more to say. */
  let turn = 0;

  const present = () => store.getState().session;

  function dispatch(event: NfcWriteEvent): NfcWriteSession {
    const session = nfcWriteReducer(present(), event);
    store.setState({ session, passedTag: null });
    return session;
  }

  /** A second tap changes nothing, and must not wait for a second tag. */
  function take(event: NfcWriteEvent) {
    const before = present();
    const session = dispatch(event);
    if (session !== before && session.phase === 'WAITING') void writeCurrent();
  }

  async function writeCurrent() {
    const target = currentNfcTarget(present());
    if (!target) return;
    if (!support.ok) {
      const failure = { code: 'NFC_UNAVAILABLE', detail: support.reason } as const;
      dispatch({ type: 'FAILED', failure });
      return;
    }
    const { adapter } = support;
    turn++;
    const ownTurn = turn;
    const goOn = () => {
      if (ownTurn !== turn) throw new Error('The run went on without this tag');
    };
    const ending = await writeNfcTag({
      adapter,
      target,
      keys: keysByBranch.get(target.locationId ?? '') ?? [],
      writtenTags,
      questionedTags,
      goOn,
      report(event) {
        goOn();
        return dispatch(event);
      },
      onPassedTag: (passedTag) => store.setState({ passedTag }),
    }).catch(failureOf);
    // Whoever ended the turn has closed it, and the next one may have begun.
    if (ownTurn !== turn) return;
    void adapter.close();
    dispatch(ending);
  }

  /** Also half-way through a tag, which can be written again. */
  function end() {
    turn++;
    if (support.ok) void support.adapter.close();
  }

  return {
    store,
    start(targets: readonly NfcWriteTarget[], lock: boolean, keys: NfcKeysByBranch = new Map()) {
      if (present().phase !== 'IDLE') return;
      keysByBranch = keys;
      take({ type: 'START', targets, lock });
    },
    next: () => take({ type: 'NEXT' }),
    retry: () => take({ type: 'RETRY' }),
    /** Only while no tag is being written. */
    cancel() {
      if (present().phase !== 'WAITING') return;
      end();
      dispatch({ type: 'CANCEL' });
    },
    end,
    isWriting: () => ['WRITING', 'LOCKING'].includes(present().phase),
  };
}

function failureOf(error: unknown): NfcWriteEvent {
  const detail = error instanceof Error && error.message ? error.message : String(error);
  return { type: 'FAILED', failure: { code: 'WRITE_FAILED', detail } };
}
