import type { NfcChip } from '@/domain/room/nfc-tags/nfcChips';
import type { NfcTagKey } from '@/domain/room/nfc-tags/types';
import type { NfcAdapter } from '@/platform/nfc/types';
import {
  ntagAuthCommand,
  ntagConfigPage,
  ntagIsProtected,
  ntagNdefWriteSequence,
  ntagPackMatches,
  ntagProtectSequence,
  ntagReadCommand,
} from './ntagCommands';

type Channel = Pick<NfcAdapter, 'transceive'>;

export type NtagWriteResult =
  | { ok: true; protectedWith: number }
  | {
      ok: false;
      reason: 'UNKNOWN_CHIP' | 'IO' | 'FOREIGN_TAG';
      detail: string;
      /** The tag no longer holds what it held before. */
      isHalfWritten: boolean;
    };

type ProtectedMessage = {
  chip: NfcChip;
  message: readonly number[];
  /** Of the branch: the first protects, any of them may open a tag that is protected already. */
  keys: readonly NfcTagKey[];
};

/** Writes the message page by page, and leaves the tag protected with the branch's first key. */
export async function ntagWriteProtected(
  channel: Channel,
  { chip, message, keys }: ProtectedMessage,
): Promise<NtagWriteResult> {
  const [key] = keys;
  if (!key) {
    return refusal(
      'UNKNOWN_CHIP',
      'No llegaron las claves de la sucursal. Probá de nuevo con conexión.',
    );
  }
  const protection = ntagProtectSequence(chip, key);
  const configPage = ntagConfigPage(chip);
  if (!protection || configPage === null) {
    return refusal(
      'UNKNOWN_CHIP',
      'No se reconoció el chip del tag: la contraseña se escribe en una página distinta según el modelo.',
    );
  }
  let isHalfWritten = false;
  try {
    const config = await exchange(channel, ntagReadCommand(configPage));
    if (ntagIsProtected(config) && !(await primeraClaveQueAbre(channel, keys))) {
      // Reading needs no key, and fails when the tag was taken away before it could answer one.
      await exchange(channel, ntagReadCommand(configPage));
      return refusal(
        'FOREIGN_TAG',
        'Este tag está protegido con otra contraseña: es de otro local, o alguien lo grabó por su cuenta. Usá uno nuevo.',
      );
    }
    isHalfWritten = true;
    for (const command of [...ntagNdefWriteSequence(message), ...protection]) {
      await exchange(channel, command);
    }
    return { ok: true, protectedWith: key.version };
  } catch (error) {
    const detail = error instanceof Error && error.message ? error.message : String(error);
    return { ...refusal('IO', detail), isHalfWritten };
  }
}

const refusal = (reason: 'UNKNOWN_CHIP' | 'IO' | 'FOREIGN_TAG', detail: string) => ({
  ok: false as const,
  reason,
  detail,
  isHalfWritten: false,
});

/** Leaves the tag open for writing where it answers a key. */
export async function primeraClaveQueAbre(
  channel: Channel,
  keys: readonly NfcTagKey[],
): Promise<NfcTagKey | null> {
  let halfChanged: NfcTagKey | null = null;
  for (const key of keys) {
    const answer = await answerTo(channel, key);
    if (ntagPackMatches(answer, key)) return key;
    // The change from one key to the next broke off after the password.
    if (keys.some((other) => ntagPackMatches(answer, other))) halfChanged ??= key;
  }
  if (!halfChanged) return null;
  // The keys tried after it have shut the tag again.
  const answer = await answerTo(channel, halfChanged);
  return answer.length > 1 ? halfChanged : null;
}

async function answerTo(channel: Channel, key: NfcTagKey): Promise<readonly number[]> {
  try {
    return await channel.transceive(ntagAuthCommand(key));
  } catch {
    return [];
  }
}

/** Some phones hand a refusal over as an answer. */
async function exchange(channel: Channel, command: readonly number[]) {
  const answer = await channel.transceive(command);
  const [code = ACKNOWLEDGED] = answer;
  if (answer.length === 1 && (code & 0x0f) !== ACKNOWLEDGED) {
    throw new Error('el tag rechazó la escritura');
  }
  return answer;
}

const ACKNOWLEDGED = 0x0a;
