/*
 * Gives the core the platform's haptics, on import.
 */
import { setHapticsAdapter } from '@/core/haptics/haptics';
import { haptics } from '@/platform/haptics';

setHapticsAdapter(haptics);
