import type { ClipName } from './clips';

export type ClipPlayer = {
  /** Plays from the beginning. Rejects where the device won't play, as a browser before the first touch. */
  play: () => Promise<void>;
  /** Also keeps silent what was about to start. */
  stop: () => void;
  /** Ends the player, which can't be used any more. */
  release: () => void;
};

export type AudioService = {
  /**
   * Heard on a muted device too. On a phone not from the background; a hidden browser window still
   * rings, for nothing else would call its user. Null where nothing can be played.
   */
  createPlayer: (clip: ClipName) => ClipPlayer | null;
};
