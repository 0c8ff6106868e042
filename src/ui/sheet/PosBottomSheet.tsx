/*
 * Puts the children into a padded body inside a BottomSheet whose height follows its content.
 * Unless `ownScroll` is set, that body goes into a scroll view that makes room for the keyboard.
 * The footer comes after the body and outside the scroll view, so it doesn't scroll away with the
 * content.
 */
import { type ReactNode, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { useScrollToFocusedInput } from '../keyboard/useScrollToFocusedInput';
import { space } from '../tokens';
import { BottomSheet, type BottomSheetProps } from './BottomSheet';
import { SheetScroll } from './SheetScroll';

type PosBottomSheetProps = Omit<BottomSheetProps, 'mode' | 'title'> & {
  title: string;
  /** The children bring their own scrolling, and their own room under the header. */
  ownScroll?: boolean;
  footer?: ReactNode;
};

/** The sheet of the sales terminal's dialogs. */
export function PosBottomSheet({ ownScroll, footer, children, ...sheet }: PosBottomSheetProps) {
  const bottomInset = useSafeAreaInsets().bottom;
  // With a footer the body adds no space of its own at the end. Without one, the last child keeps
  // clear of the bottom inset by `space.sm`, and of the sheet's end by `space.xxl` at least.
  const paddingBottom = footer ? 0 : Math.max(space.xxl, bottomInset + space.sm);
  const body = <View style={[styles.body, { paddingBottom }]}>{children}</View>;
  return (
    <BottomSheet {...sheet} mode="content">
      {ownScroll ? body : <Scrolling>{body}</Scrolling>}
      {footer ? <View style={styles.footer}>{footer}</View> : null}
    </BottomSheet>
  );
}

/**
 * A component of its own, so that the keyboard hooks run only for sheets that scroll here. The
 * keyboard's height becomes padding at the end, which lets the last field scroll up above the
 * keyboard.
 */
function Scrolling({ children }: { children: ReactNode }) {
  const scrollView = useRef<ScrollView>(null);
  const keyboardHeight = useKeyboardHeight();
  const focusedInput = useScrollToFocusedInput(scrollView, keyboardHeight);
  return (
    <SheetScroll
      ref={scrollView}
      keyboardDismissMode="on-drag"
      contentContainerStyle={{ paddingBottom: keyboardHeight }}
      {...focusedInput}
    >
      {children}
    </SheetScroll>
  );
}

const styles = StyleSheet.create({
  body: { flexShrink: 1, gap: space.lg, paddingHorizontal: space.lg },
  footer: { paddingHorizontal: space.lg },
});
