import type { Modality } from '@/platform/modality/types';

const ignore = () => () => undefined;

/** Nothing is drawn, so that nothing is in front of anything else. */
export const modality: Modality = {
  dormant: () => ({}),
  onBackRequest: ignore,
  onScreenBack: ignore,
  onTabClose: ignore,
  afterReturn: ignore,
  leaveField: () => undefined,
  isInterrupted: () => false,
  initialFocus: {},
  staysOnEnter: {},
  holdFocus: ignore,
};
