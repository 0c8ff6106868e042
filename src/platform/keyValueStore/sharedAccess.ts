/*
 * Offers the queue of this one process, where no other window changes the texts.
 */
import { isRunningHere, oneAfterAnother } from './oneAfterAnother';
import type { SharedAccess } from './types';

export const sharedAccess: SharedAccess = {
  isShared: false,
  onChangeElsewhere: () => {},
  exclusively: oneAfterAnother,
  isRunning: isRunningHere,
};
