import { createContext, type ReactNode, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { onceDrawn } from '@/core/timing/onceDrawn';
import {
  BottomSheet,
  SheetFooter,
  SheetScroll,
  useKeyboardHeight,
  useScrollToFocusedInput,
} from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';

const TOP_GAP = 10;
const END_ROOM = 28;
/** The body shows behind the round corners of the footer. */
const FOOTER_OVERLAP = 24;
/** Of the window, where the sheet is as tall as its content. */
const BODY_SHARE = 0.74;
/** Leaves the end of what comes before in sight. */
const ROOM_ABOVE = 68;

/** Scrolls the sheet until the element, which may just have opened, stands at its top. */
export const ProductSheetScrollContext = createContext<(element: View | null) => void>(
  () => undefined,
);

type ProductConfigurationSheetProps = {
  title: string;
  onClose: () => void;
  footer?: ReactNode;
  children?: ReactNode;
};

/** The sheet in which a product is set up before it goes into the cart. */
export function ProductConfigurationSheet({
  title,
  onClose,
  footer,
  children,
}: ProductConfigurationSheetProps) {
  const { isPhone } = useBreakpoint();
  const [footerHeight, setFooterHeight] = useState(0);
  const isTyping = useKeyboardHeight() > 0;
  return (
    <BottomSheet visible title={title} mode={isPhone ? 'full' : 'content'} onClose={onClose}>
      <Body fills={isPhone} footerHeight={footerHeight}>
        {children}
      </Body>
      {footer && !isTyping ? (
        <View
          style={styles.footer}
          onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
        >
          <SheetFooter surface={colors.dockSurface}>{footer}</SheetFooter>
        </View>
      ) : null}
    </BottomSheet>
  );
}

type BodyProps = { fills: boolean; footerHeight: number; children: ReactNode };

function Body({ fills, footerHeight, children }: BodyProps) {
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const keyboardHeight = useKeyboardHeight();
  const focusedInput = useScrollToFocusedInput(scrollView, keyboardHeight);
  const insets = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const maxHeight = Math.min(BODY_SHARE * height, height - insets.top - TOP_GAP - footerHeight);

  function bringIntoView(element: View | null) {
    const measure = () => {
      if (!element || !content.current) return;
      element.measureLayout(content.current, (_x, y) =>
        scrollView.current?.scrollTo({ y: Math.max(0, y - ROOM_ABOVE), animated: true }),
      );
    };
    // What has just opened is laid out by then.
    onceDrawn(measure);
  }

  return (
    <SheetScroll
      ref={scrollView}
      keyboardDismissMode="on-drag"
      style={fills ? styles.fill : { maxHeight }}
      contentContainerStyle={{
        paddingBottom:
          Math.max(END_ROOM, insets.bottom + space.lg) + FOOTER_OVERLAP + keyboardHeight,
      }}
      {...focusedInput}
    >
      <View ref={content} style={styles.content}>
        <ProductSheetScrollContext value={bringIntoView}>{children}</ProductSheetScrollContext>
      </View>
    </SheetScroll>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { gap: space.lg, paddingHorizontal: space.lg },
  footer: { marginTop: -FOOTER_OVERLAP, paddingHorizontal: space.lg },
});
