import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { useBreakpoint } from '../layout/useBreakpoint';
import { MAKE_ROOM } from '../motion/springs';
import { KEEPS_FOCUS } from '../overlay/keepsFocus';
import { SCREEN_HEADER_HEIGHT } from '../screen/contentSpace';
import { space } from '../tokens';
import { useIsSearching } from './searching';
import { useIsSheetAbove } from './sheetTops';
import { ToastCard } from './ToastCard';
import { reportCovered, useToastFloor } from './toastFloor';
import {
  dismissRead,
  dismissToast,
  isFailure,
  mostUrgent,
  removeToast,
  type Toast,
  useToasts,
} from './toasts';
import { useClearPlace } from './useClearPlace';

/** Of a notice with a line or two. */
const CARD_HEIGHT = 90;
const MAX_WIDTH = 560;
/** The header's buttons stand at its right end; the same is left free at the other one. */
const HEADER_ENDS = 340;
/** Each of the round buttons in a sheet's head, with its margin. */
const HEAD_BUTTON = 52;
/** Over a button, as on a phone that is held sideways, good news stays no longer than people read it. */
const READ_MS = 2000;

/** The notices over everything else. Mounted once, after the `OverlayHost`. */
export function ToastHost() {
  const isSearching = useIsSearching();
  const hasSheet = useIsSheetAbove(Number.POSITIVE_INFINITY);
  // What stays until somebody dismisses it can wait until they have found what they look for, and once
  // they have read it, until they are done with a sheet whose title it would cover.
  const all = useToasts();
  const hasLasting = all.some(({ timeout }) => timeout <= 0);
  useEffect(() => {
    if (!hasLasting) reportCovered(0);
  }, [hasLasting]);
  const toasts = all.filter(
    ({ timeout, isRead, staysInFront }) =>
      timeout > 0 || !(isSearching || (hasSheet && isRead && !staysInFront)),
  );
  // In a turned phone's header there is room for one. The others come once it has gone.
  const only = useBreakpoint().isLow && mostUrgent(toasts);
  const shown = only ? [only] : toasts;
  // Small as they are then, they find a place of their own.
  const isAside = hasSheet && shown.every(({ isRead }) => isRead);
  return shown.length > 0 ? <ToastColumn key={String(isAside)} toasts={shown} /> : null;
}

/**
 * They stand where they cover rows that scroll rather than buttons: above the dock, else below the header.
 * From a button that is there all the same they move away. A turned phone shows two rows, so there they
 * stand in the middle of the header.
 */
function ToastColumn({ toasts }: { toasts: readonly Toast[] }) {
  const insets = useSafeAreaInsets();
  const { width, height: windowHeight } = useWindowDimensions();
  const keyboardHeight = useKeyboardHeight();
  const [height, setHeight] = useState(0);
  const sheetPlace = insets.top + space.sm;
  const isOverSheet = useIsSheetAbove(sheetPlace + CARD_HEIGHT);
  const hasSheet = useIsSheetAbove(Number.POSITIVE_INFINITY);
  const floor = useToastFloor();
  const { isLow } = useBreakpoint();
  const isInHeader = isLow && !hasSheet;
  const top = hasSheet || isInHeader ? sheetPlace : insets.top + SCREEN_HEADER_HEIGHT;
  const hasFloor = floor !== null && !hasSheet && !isInHeader;
  const maxWidth = isInHeader ? width - HEADER_ENDS : MAX_WIDTH;
  const bottom = windowHeight - Math.max(hasFloor ? floor : insets.bottom, keyboardHeight);
  const home = hasFloor ? windowHeight - floor - height : top;
  const room = { top, bottom };
  const isReminder = ({ isRead }: Toast) => hasSheet && isRead === true;
  const besides = toasts.every(isReminder) ? 2 * HEAD_BUTTON : 0;
  const hasChange = toasts.some(({ isCounted }) => isCounted);
  const { place, isInTheWay, isBrief } = useClearPlace(
    height,
    Math.min(width, maxWidth) - besides,
    home,
    room,
    hasChange,
  );
  // Below the change, on a small phone, it would lie over the ways to pay. What stays can wait for it, unless it tells
  // what the next guest must not leave without paying.
  const canWait = ({ timeout, staysInFront }: Toast) => timeout <= 0 && !staysInFront;
  const shown = hasChange && isBrief ? toasts.filter((toast) => !canWait(toast)) : toasts;
  // On a small phone there may be no place beside an open menu. Good news waits until it has closed.
  const isPutOff = useIsSearching() && isInTheWay && !toasts.some(({ color }) => isFailure(color));
  const ids = toasts.map(({ id }) => id).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new notice has its time
  useEffect(() => {
    if (!isInTheWay || isPutOff) return;
    const timer = setTimeout(dismissRead, READ_MS);
    return () => clearTimeout(timer);
  }, [isInTheWay, isPutOff, ids]);
  // Not beside a passing one, or the page would grow and shrink with each sale.
  const isLasting = toasts.every(({ timeout }) => timeout <= 0);
  useEffect(() => {
    if (hasFloor && isLasting) reportCovered(height);
  }, [hasFloor, isLasting, height]);
  const homePlace = hasFloor ? { bottom: floor } : { top };
  return (
    <View
      // Whoever puts a notice away in the middle of a number goes on typing it.
      {...KEEPS_FOCUS}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[
        styles.column,
        typeof place === 'number' ? { top: place } : homePlace,
        isPutOff && { top: windowHeight, bottom: undefined },
      ]}
    >
      {shown.map((toast, depth) => (
        <Animated.View
          key={toast.id}
          layout={MAKE_ROOM}
          // A browser heeds it only here, not in an animated style.
          pointerEvents="box-none"
          style={[
            styles.slot,
            { maxWidth },
            isOverSheet && styles.besideClose,
            isOverSheet && isReminder(toast) && styles.besideBack,
          ]}
        >
          <ToastCard
            item={toast}
            depth={depth}
            // The head of a sheet is all the room that a turned phone has for it.
            isBrief={isBrief || (isLow && hasSheet)}
            isOneLine={isReminder(toast) || ((hasChange || hasSheet) && toast.isRoutine === true)}
            onDismiss={dismissToast}
            onExited={removeToast}
          />
        </Animated.View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    left: 0,
    right: 0,
    gap: space.sm,
    paddingHorizontal: space.md,
    pointerEvents: 'box-none',
  },
  slot: { width: '100%', alignSelf: 'center' },
  // A sheet is as wide as the column, and its close button stays in reach.
  besideClose: { paddingRight: HEAD_BUTTON },
  besideBack: { paddingLeft: HEAD_BUTTON },
});
