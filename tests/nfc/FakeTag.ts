import { decodeNdefUriMessage } from '@/domain/room/nfc-tags/ndefUriMessage';

const PAGE = 4;
const SIZES = {
  NTAG213: { pages: 45, settings: 41, storage: 0x0f },
  NTAG215: { pages: 135, settings: 131, storage: 0x11 },
  NTAG216: { pages: 231, settings: 227, storage: 0x13 },
};
const REFUSAL = [0x00];
const DONE = [0x0a];

/** An NTAG21x: its pages, its password and its locks. */
export class FakeTag {
  private readonly size;
  private readonly memory: Uint8Array;
  private isOpen = false;
  isLocked = false;
  /** The library answers false then. */
  refusesLock = false;
  /** A page that somebody locked on its own. */
  lockedPage: number | null = null;
  /** The phone moves off before the tag has answered a password. */
  leavesAtPassword = false;
  private isAway = false;
  /** The pages at whose writing the phone loses contact, in this order, before or after it is done. */
  losses: { page: number; isDone: boolean }[] = [];

  constructor(
    readonly id: string,
    chip: keyof typeof SIZES = 'NTAG213',
  ) {
    this.size = SIZES[chip];
    this.memory = new Uint8Array(this.size.pages * PAGE);
    this.put(this.size.settings, [0, 0, 0, 0xff]);
    this.put(this.size.settings + 2, [0xff, 0xff, 0xff, 0xff]);
  }

  private put(page: number, data: readonly number[]) {
    this.memory.set(data, page * PAGE);
  }

  private bytesOf(page: number, length = PAGE) {
    return [...this.memory.slice(page * PAGE, page * PAGE + length)];
  }

  private get firstShutPage() {
    return this.memory[this.size.settings * PAGE + 3] ?? 0xff;
  }

  /** The password and its answer, or null where anybody may write. */
  get protection() {
    if (this.firstShutPage === 0xff) return null;
    const { settings } = this.size;
    return { pwd: this.bytesOf(settings + 2), pack: this.bytesOf(settings + 3, 2) };
  }

  protect({ pwd, pack }: { pwd: readonly number[]; pack: readonly number[] }) {
    this.put(this.size.settings + 2, pwd);
    this.put(this.size.settings + 3, pack);
    this.put(this.size.settings, [0, 0, 0, 4]);
  }

  /** Every touch begins without the password. */
  powerUp() {
    this.isOpen = false;
    this.isAway = false;
  }

  transceive([command, page = 0, ...data]: readonly number[]): number[] {
    if (command === 0x1b && this.leavesAtPassword) this.isAway = true;
    if (this.isAway) throw new Error('Tag was lost.');
    switch (command) {
      case 0x60:
        return [0, 4, 4, 2, 1, 0, this.size.storage, 3];
      case 0x30:
        return this.read(page);
      case 0x1b:
        return this.authenticate([page, ...data]);
      case 0xa2:
        return this.write(page, data);
      default:
        return REFUSAL;
    }
  }

  private read(page: number) {
    const secrets = [this.size.settings + 2, this.size.settings + 3];
    return [0, 1, 2, 3].flatMap((next) =>
      secrets.includes(page + next) ? [0, 0, 0, 0] : this.bytesOf(page + next),
    );
  }

  private authenticate(pwd: readonly number[]) {
    const { settings } = this.size;
    this.isOpen = String(pwd) === String(this.bytesOf(settings + 2));
    return this.isOpen ? this.bytesOf(settings + 3, 2) : REFUSAL;
  }

  private write(page: number, data: readonly number[]) {
    const [loss] = this.losses;
    const isLost = loss?.page === page;
    if (isLost) this.losses.shift();
    if (isLost && !loss.isDone) throw new Error('transceive fail');
    const isShut = page >= this.firstShutPage && !this.isOpen;
    if (this.isLocked || page === this.lockedPage || isShut || page >= this.size.pages)
      return REFUSAL;
    this.put(page, data);
    if (isLost) throw new Error('transceive fail');
    return DONE;
  }

  /** As the phone's own system writes a message: page by page, too. */
  writeMessage(message: readonly number[]) {
    const data = [3, message.length, ...message, 0xfe, 0, 0, 0];
    for (let page = 0; page * PAGE < data.length - 3; page++) {
      const answer = this.write(4 + page, data.slice(page * PAGE, (page + 1) * PAGE));
      if (answer === REFUSAL) throw new Error('java.io.IOException');
    }
  }

  /** Where a customer's phone goes. */
  get link() {
    const [mark, length = 0] = this.bytesOf(4);
    const message = this.memory.slice(4 * PAGE + 2, 4 * PAGE + 2 + length);
    return mark === 3 ? decodeNdefUriMessage(message) : null;
  }
}
