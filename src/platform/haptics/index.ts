import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
} from 'expo-haptics';
import type { HapticsAdapter } from './types';

/** A device without a vibrator refuses the call, and nobody misses the feedback. */
const ignoreFailure = () => undefined;

export const haptics = {
  tap: () => void impactAsync(ImpactFeedbackStyle.Light).catch(ignoreFailure),
  success: () => void notificationAsync(NotificationFeedbackType.Success).catch(ignoreFailure),
  error: () => void notificationAsync(NotificationFeedbackType.Error).catch(ignoreFailure),
} satisfies HapticsAdapter;
