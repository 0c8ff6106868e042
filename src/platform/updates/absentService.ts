/*
 * Its flags can be read at any time, but each action rejects, so `isEnabled` has to be asked
 * first.
 */
import type { UpdateService } from './types';

const refuse = () => Promise.reject(new Error('This build has no update service'));

export const absentService: UpdateService = {
  isEnabled: false,
  isEmbeddedLaunch: true,
  updateId: null,
  isUpdateAvailable: refuse,
  download: refuse,
  reload: refuse,
};
