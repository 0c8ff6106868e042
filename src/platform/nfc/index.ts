import type { NfcAdapter, NfcService } from './types';

type Library = typeof import('react-native-nfc-manager');

export const nfc = {
  openAdapter() {
    try {
      // Importing the library throws in a build that lacks its native half.
      return adapterOf(require('react-native-nfc-manager'));
    } catch {
      return null;
    }
  },
} satisfies NfcService;

const LOST_CONTACT = 'se perdió el contacto con el tag';
const NO_ANSWER = 'el lector NFC no responde';

function adapterOf({ default: manager, NfcTech, NfcAdapter: flags }: Library): NfcAdapter {
  let starting: Promise<void> | null = null;
  let closing = Promise.resolve();
  /** Counts the waits for a tag and their ends: a later one puts an end to the one before. */
  let turn = 0;
  let isAsking = false;

  function start() {
    starting ??= orSay(NO_ANSWER, manager.start()).catch((error) => {
      starting = null;
      throw error;
    });
    return starting;
  }

  async function endSession() {
    await manager.cancelTechnologyRequest();
    // A wait that had only just begun reaches the system after its own end.
    if (isAsking) await manager.cancelTechnologyRequest();
  }

  return {
    // Before the start, which a phone without a reader refuses.
    isSupported: () => orSay(NO_ANSWER, manager.isSupported()),
    async isEnabled() {
      await start();
      return orSay(NO_ANSWER, manager.isEnabled());
    },
    async awaitTag(prompt, isRaw) {
      turn++;
      const ownTurn = turn;
      await start();
      // The end of a session switches reading off a second later, also for a wait that began meanwhile.
      await closing;
      if (ownTurn !== turn) throw new Error('se canceló');
      isAsking = true;
      const request = manager.requestTechnology(isRaw ? NfcTech.NfcA : NfcTech.Ndef, {
        alertMessage: prompt,
        // Otherwise the system hands a written tag to the app as a link to open.
        isReaderModeEnabled: true,
        readerModeFlags: flags.FLAG_READER_NFC_A,
      });
      const technology = await orSay(NO_ANSWER, request).finally(() => {
        isAsking = false;
      });
      if (!technology) return null;
      const tag = await orSay(LOST_CONTACT, manager.getTag());
      return {
        id: tag?.id ?? null,
        capacity: tag?.maxSize ?? null,
        isWritable: tag?.isWritable !== false,
      };
    },
    transceive: (command) => orSay(LOST_CONTACT, manager.nfcAHandler.transceive([...command])),
    writeMessage: (message) =>
      // The system doesn't tell one from the other.
      orSay(
        `${LOST_CONTACT}, o tiene contraseña`,
        manager.ndefHandler.writeNdefMessage([...message]),
      ),
    async makeReadOnly() {
      // Unlike what its types say, the library answers false when the tag refused.
      const isDone: unknown = await orSay(LOST_CONTACT, manager.ndefHandler.makeReadOnly());
      if (isDone === false) throw new Error('el tag no se dejó bloquear');
    },
    close() {
      turn++;
      closing = closing.then(endSession).catch(() => undefined);
      return closing;
    },
  };
}

/** The system's own words are English, and mean nothing to who holds the phone. */
const orSay = <Answer>(words: string, work: Promise<Answer>) =>
  work.catch((cause: unknown): never => {
    throw new Error(words, { cause });
  });
