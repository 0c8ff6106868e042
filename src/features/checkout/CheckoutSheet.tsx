/*
 * Builds the full-height sheet of the checkout, in which content scrolls and a footer stays above
 * the keyboard. The inner component measures that footer, follows the keyboard's height and hands
 * both to the scrolling helper, which has to keep a focused input clear of them. The outer one
 * wraps it in the context for charge presses, so children and footer share one ref for as long as
 * the sheet is mounted.
 */
import { type ReactNode, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ChargePressContext } from '@/domain/sales/payments/enterCharges';
import { BottomSheet, SheetFooter, SheetScroll, useSheetHeaderInset } from '@/ui';
import { useKeyboardHeight } from '@/ui/keyboard/useKeyboardHeight';
import { useScrollToFocusedInput } from '@/ui/keyboard/useScrollToFocusedInput';
import { scrollsDown } from '@/ui/screen/scrollsDown';
import type { BottomSheetProps } from '@/ui/sheet/BottomSheet';
import { FOOTER_OVERLAP, ShowWholeContext, useShowWhole } from '@/ui/sheet/shownWhole';
import { space } from '@/ui/tokens';

/** Below this height, methods and tips are in sight only where the large sum moves up into the header. */
const ROOMY_HEIGHT = 800;

export const useIsTight = () => useWindowDimensions().height < ROOMY_HEIGHT;

type CheckoutSheetProps = Omit<BottomSheetProps, 'visible' | 'mode' | 'contentBehindHeader'> & {
  /** Holds the button that charges, so that it stays in sight above the keyboard. */
  footer: ReactNode;
};

export const CheckoutSheet = ({ footer, children, ...sheet }: CheckoutSheetProps) => (
  <BottomSheet {...sheet} visible mode="full">
    <ChargePressContext value={useRef(null)}>
      <Body footer={footer}>{children}</Body>
    </ChargePressContext>
  </BottomSheet>
);

function Body({ footer, children }: Pick<CheckoutSheetProps, 'footer' | 'children'>) {
  const scrollView = useRef<ScrollView>(null);
  const [footerHeight, setFooterHeight] = useState(0);
  const keyboardHeight = useKeyboardHeight();
  // Without a keyboard the footer hides nothing. With a keyboard of 300 and a footer of 80, an
  // input has to clear 380.
  const covered = keyboardHeight > 0 ? keyboardHeight + footerHeight : 0;
  const focusedInput = useScrollToFocusedInput(scrollView, covered);
  const headerInset = useSheetHeaderInset();
  const isTight = useIsTight();
  const panel = useRef<View>(null);
  const { showWhole, onScroll, onLayout } = useShowWhole(scrollView, panel);
  return (
    <ShowWholeContext value={showWhole}>
      <SheetScroll
        ref={scrollView}
        keyboardDismissMode="on-drag"
        style={[
          styles.fill,
          scrollsDown({ paddingTop: headerInset, paddingBottom: FOOTER_OVERLAP + space.sm }),
        ]}
        contentContainerStyle={[styles.content, { gap: isTight ? space.md : space.lg }]}
        {...focusedInput}
        onScroll={(event) => {
          // This prop comes after the spread and replaces the handler in it, so that one is called
          // by hand; otherwise the focused input would lose track of the scroll position.
          focusedInput.onScroll(event);
          onScroll(event);
        }}
        onLayout={onLayout}
      >
        {children}
      </SheetScroll>
      <View
        ref={panel}
        style={[styles.footer, { marginBottom: keyboardHeight }]}
        onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
      >
        <SheetFooter>{footer}</SheetFooter>
      </View>
    </ShowWholeContext>
  );
}

/**
 * The footer is pulled up over the content by FOOTER_OVERLAP. The content's bottom padding
 * contains the same amount, so its last row can still be scrolled clear.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingHorizontal: space.lg, paddingBottom: FOOTER_OVERLAP + space.lg },
  footer: { marginTop: -FOOTER_OVERLAP, paddingHorizontal: space.lg },
});
