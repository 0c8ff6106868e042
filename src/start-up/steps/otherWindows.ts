/*
 * Ends the session here when another window reports its end.
 */
import { onEndElsewhere } from '@/core/session/sharedSignIn';
import { endWithOtherWindows } from '../session/endWithOtherWindows';

onEndElsewhere((end) => void endWithOtherWindows(end));
