import { type ReactNode, type RefObject, use, useEffect, useRef } from 'react';
import { type ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight';
import { useScrollToFocusedInput } from '../keyboard/useScrollToFocusedInput';
import { scrollsDown } from '../screen/scrollsDown';
import { LayerIdContext } from '../toast/keptClear';
import { space } from '../tokens';
import { BottomSheet, type BottomSheetProps } from './BottomSheet';
import { SheetScroll } from './SheetScroll';
import { SheetExpandedContext, useSheetHeaderInset } from './sheetContexts';
import { formBodyMaxHeight } from './sheetGeometry';
import { FOOTER_OVERLAP, ShowWholeContext, useShowWhole } from './shownWhole';
import { TypedWorkContext } from './typedWork';
import { useUnsavedWork } from './useUnsavedWork';

const END_ROOM = 28;

type FormSheetProps = Omit<
  BottomSheetProps,
  'visible' | 'title' | 'mode' | 'contentBehindHeader'
> & {
  visible?: boolean;
  title: string;
  fullScreen?: boolean;
  /** Shown in full screen only; the actions of a smaller form belong in its body. */
  footer?: ReactNode;
  /** The body scrolls back to its top whenever this changes, as from one step to the next. */
  scrollResetKey?: string | number;
  /** Work that is not typed into fields, such as the lines of an order. */
  hasWork?: boolean;
  /** What is typed in it is kept or being sent, only finds something, or its owner asks. */
  losesNothing?: boolean;
};

/** The sheet of the create and edit forms. Whoever closes it is asked before typed work is lost. */
export function FormSheet({
  visible = true,
  fullScreen = false,
  footer,
  scrollResetKey,
  hasWork = false,
  losesNothing = false,
  onClose,
  children,
  ...sheet
}: FormSheetProps) {
  const work = useUnsavedWork({ isOpen: visible, hasWork });
  const footerView = useRef<View>(null);
  return (
    <BottomSheet
      {...sheet}
      visible={visible}
      mode={fullScreen ? 'full' : 'content'}
      onClose={() => (losesNothing ? onClose() : work.leave(onClose))}
    >
      <TypedWorkContext value={losesNothing ? null : work}>
        <FormSheetBody
          fullScreen={fullScreen}
          scrollResetKey={scrollResetKey}
          layerRef={work.layer}
          footer={footerView}
        >
          {children}
        </FormSheetBody>
        {fullScreen && footer ? (
          <FormSheetFooter view={footerView}>{footer}</FormSheetFooter>
        ) : null}
      </TypedWorkContext>
    </BottomSheet>
  );
}

type FormSheetBodyProps = Pick<FormSheetProps, 'fullScreen' | 'scrollResetKey' | 'children'> & {
  layerRef: RefObject<string | undefined>;
  footer: RefObject<View | null>;
};

function FormSheetBody({
  fullScreen,
  scrollResetKey,
  layerRef,
  footer,
  children,
}: FormSheetBodyProps) {
  const ownLayer = use(LayerIdContext);
  useEffect(() => {
    layerRef.current = ownLayer;
  }, [layerRef, ownLayer]);
  const scrollView = useRef<ScrollView>(null);
  const keyboardHeight = useKeyboardHeight();
  const focusedInput = useScrollToFocusedInput(scrollView, keyboardHeight);
  const { showWhole, onScroll, onLayout } = useShowWhole(scrollView, footer);
  const bottomInset = useSafeAreaInsets().bottom;
  const headerInset = useSheetHeaderInset();
  const maxHeight = formBodyMaxHeight(useWindowDimensions().height, headerInset);
  const fills = use(SheetExpandedContext) || fullScreen;
  useEffect(() => {
    if (scrollResetKey !== undefined) scrollView.current?.scrollTo({ y: 0, animated: false });
  }, [scrollResetKey]);
  return (
    <SheetScroll
      ref={scrollView}
      keyboardDismissMode="on-drag"
      style={[
        fills ? styles.fill : { maxHeight },
        scrollsDown({ paddingTop: headerInset, paddingBottom: FOOTER_OVERLAP + space.sm }),
      ]}
      contentContainerStyle={[
        styles.content,
        { paddingBottom: Math.max(END_ROOM, bottomInset + space.sm) + keyboardHeight },
      ]}
      {...focusedInput}
      onScroll={(event) => {
        focusedInput.onScroll(event);
        onScroll(event);
      }}
      onLayout={onLayout}
    >
      <ShowWholeContext value={showWhole}>{children}</ShowWholeContext>
    </SheetScroll>
  );
}

type FormSheetFooterProps = { view: RefObject<View | null>; children: ReactNode };

function FormSheetFooter({ view, children }: FormSheetFooterProps) {
  if (useKeyboardHeight() > 0) return null;
  return (
    <View ref={view} style={styles.footer}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // The end of the body shows through the footer's fade, or behind its round corners.
  footer: { marginTop: -FOOTER_OVERLAP, pointerEvents: 'box-none' },
  content: { gap: space.lg, paddingHorizontal: space.lg },
});
