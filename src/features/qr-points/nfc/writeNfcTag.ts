import { serviceNow } from '@/core/dates/serviceClock';
import { encodeNdefUriMessage } from '@/domain/room/nfc-tags/ndefUriMessage';
import {
  NFC_CHIP_CAPACITY,
  type NfcChip,
  nfcCapacityCheck,
  nfcChipFromCapacity,
} from '@/domain/room/nfc-tags/nfcChips';
import type { NfcTagKey, NfcTagMark } from '@/domain/room/nfc-tags/types';
import { permanentIdFromScan } from '@/domain/room/qr-points/qrPermalink';
import type { NfcAdapter } from '@/platform/nfc/types';
import { forgetNfcMark, getNfcMarks, markNfcWritten } from './nfcTagMarks';
import type {
  NfcWriteEvent,
  NfcWriteFailure,
  NfcWriteSession,
  NfcWriteTarget,
} from './nfcWriteSession';
import { ntagChipFromVersion, ntagReadCommand, ntagVersionCommand } from './ntagCommands';
import { ntagReadLink } from './ntagReadLink';
import { ntagWriteProtected } from './ntagWriteProtected';

/** Written a moment ago, or leading to another point: a colleague may have stuck it on its table. */
export type PassedTag = 'JUST_WRITTEN' | 'OF_ANOTHER_POINT';

type TagWrite = {
  adapter: NfcAdapter;
  target: NfcWriteTarget;
  /** Without any the tag stays open. */
  keys: readonly NfcTagKey[];
  /** The chips that were written in this run: people touch them again to try them out. */
  writtenTags: Set<string>;
  /** Those of other points, with the point's id. They are changed when they are held up once more. */
  questionedTags: Map<string, string>;
  /** Throws once nobody waits for the tag any more, and so does `report`. */
  goOn: () => void;
  report: (event: NfcWriteEvent) => NfcWriteSession;
  /** The tag is left alone, and the next one awaited. */
  onPassedTag: (reason: PassedTag) => void;
};

/** Waits for a tag and writes the target's link on it. Answers how that ended, or throws why it failed. */
export async function writeNfcTag(work: TagWrite): Promise<NfcWriteEvent> {
  const { adapter, target, keys, writtenTags, questionedTags } = work;
  if (!(await adapter.isSupported())) {
    return failed({ code: 'NFC_UNAVAILABLE', detail: 'este teléfono no tiene lector NFC' });
  }
  if (!(await adapter.isEnabled())) return failed({ code: 'NFC_DISABLED' });
  const tag = await nextTag(work);
  if (!tag) return failed({ code: 'TAG_NOT_NDEF' });
  if (!tag.isWritable) return failed({ code: 'TAG_READ_ONLY' });
  const shortage = shortageOf(target.url, tag.capacity);
  if (shortage) return shortage;

  const ending =
    keys.length > 0
      ? await writeProtected(work, questionedTags.get(tag.id ?? ''))
      : await writeOpenly(work, nfcChipFromCapacity(tag.capacity));
  if (tag.id && ending.type !== 'FAILED') writtenTags.add(tag.id);
  return ending;
}

const failed = (failure: NfcWriteFailure): NfcWriteEvent => ({ type: 'FAILED', failure });

async function nextTag(work: TagWrite) {
  const { adapter, target, keys, goOn, onPassedTag } = work;
  while (true) {
    goOn();
    const tag = await adapter.awaitTag(`Acercá el tag de ${target.name}`, keys.length > 0);
    goOn();
    const reason = tag?.id ? await reasonToPass(tag.id, work) : null;
    goOn();
    if (!reason) return tag;
    onPassedTag(reason);
    if (reason === 'OF_ANOTHER_POINT') await untilTakenAway(adapter);
    goOn();
    await adapter.close();
  }
}

/** A phone that stays on a tag finds it again, as if it were held up once more. */
async function untilTakenAway({ transceive }: NfcAdapter) {
  try {
    while ((await transceive(ntagReadCommand(0))).length > 1) {
      await new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS));
    }
  } catch {
    // It is gone, or nobody waits any more.
  }
}

const LOOK_AGAIN_MS = 100;

async function reasonToPass(
  tagId: string,
  { adapter, target, keys, writtenTags, questionedTags }: TagWrite,
): Promise<PassedTag | null> {
  if (writtenTags.has(tagId)) return 'JUST_WRITTEN';
  // Without the password, the tags of a branch can't be changed anyway.
  if (keys.length === 0 || questionedTags.has(tagId)) return null;
  const pointId = permanentIdFromScan(await ntagReadLink(adapter));
  if (!pointId || pointId === target.id) return null;
  questionedTags.set(tagId, pointId);
  return 'OF_ANOTHER_POINT';
}

function shortageOf(url: string, tagCapacity: number | null) {
  const { needed, capacity, fits } = nfcCapacityCheck(url, tagCapacity);
  return fits ? null : failed({ code: 'TAG_TOO_SMALL', needed, capacity: capacity ?? 0 });
}

async function writeProtected(
  { adapter, target, keys, goOn, report }: TagWrite,
  formerPointId?: string,
) {
  const chip = ntagChipFromVersion(await adapter.transceive(ntagVersionCommand()));
  const shortage = shortageOf(target.url, chip === 'UNKNOWN' ? null : NFC_CHIP_CAPACITY[chip]);
  if (shortage) return shortage;
  report({ type: 'TAG_FOUND', chip });
  const message = encodeNdefUriMessage(target.url);
  const result = await ntagWriteProtected(adapter, { chip, message, keys });
  if (formerPointId && (result.ok || result.isHalfWritten)) forgetChangedTag(formerPointId);
  // Also when nobody waits for it any more: the tag leads nowhere now.
  if (!result.ok && result.isHalfWritten) forgetChangedTag(target.id);
  goOn();
  if (result.ok) {
    mark(target, { hasPassword: true });
    return WRITTEN;
  }
  return result.reason === 'FOREIGN_TAG'
    ? failed({ code: 'TAG_READ_ONLY' })
    : failed({ code: 'WRITE_FAILED', detail: result.detail });
}

async function writeOpenly(
  { adapter, target, goOn, report }: TagWrite,
  chip: NfcChip,
): Promise<NfcWriteEvent> {
  const { lock } = report({ type: 'TAG_FOUND', chip });
  try {
    await adapter.writeMessage(encodeNdefUriMessage(target.url));
  } catch (error) {
    // It may have broken off between two pages, unless the tag takes nothing without its password.
    if (!getNfcMarks()[target.id]?.hasPassword) forgetChangedTag(target.id);
    throw error;
  }
  // Before anything else: the tag is written, also when nobody waits for it any more.
  mark(target);
  goOn();
  if (!lock) return WRITTEN;
  report(WRITTEN);
  try {
    await adapter.makeReadOnly();
  } catch {
    return { type: 'LOCK_FAILED' };
  }
  mark(target, { locked: true });
  return { type: 'LOCKED' };
}

const WRITTEN: NfcWriteEvent = { type: 'WRITTEN' };

/** Nobody can change a locked tag, so it was another one of the same point. */
function forgetChangedTag(pointId: string) {
  if (!getNfcMarks()[pointId]?.locked) forgetNfcMark(pointId);
}

const mark = ({ id, url }: NfcWriteTarget, protection: Partial<NfcTagMark> = {}) =>
  markNfcWritten(id, {
    url,
    at: new Date(serviceNow()).toISOString(),
    locked: false,
    ...protection,
  });
