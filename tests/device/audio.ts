/*
 * An audio service without sound, whose createPlayer answers null.
 */
import type { AudioService } from '@/platform/audio/types';

export const audio: AudioService = { createPlayer: () => null };
