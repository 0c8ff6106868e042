/*
 * Wraps ScrollView for use on a sheet and talks with the sheet through contexts. From them it
 * reads the header's inset and whether the sheet has expanded; back to the sheet go the heights of
 * content and viewport, once both have had time to settle. The owner's own layout handlers still
 * run after that.
 */
import { type ComponentProps, type Ref, use, useRef } from 'react';
import { ScrollView, StyleSheet, type ViewStyle } from 'react-native';
import { dismissMode } from '../keyboard/dismissMode';
import { SheetExpandedContext, SheetOverflowContext, useSheetHeaderInset } from './sheetContexts';

type SheetScrollProps = ComponentProps<typeof ScrollView> & { ref?: Ref<ScrollView> };

/** A scroll body that leaves room for its sheet's header and lets the sheet grow with it. */
export function SheetScroll({
  style,
  contentContainerStyle,
  horizontal,
  keyboardDismissMode,
  onLayout,
  onContentSizeChange,
  ...rest
}: SheetScrollProps) {
  const headerInset = useSheetHeaderInset();
  // A horizontal list is as tall as its row, so it neither fills an expanded sheet nor reports an
  // overflow.
  const fills = use(SheetExpandedContext) && !horizontal;
  const reportOverflow = use(SheetOverflowContext);
  // The two heights arrive in separate events, so each is kept until the other comes. A ref does,
  // as nothing drawn depends on them.
  const heights = useRef({ content: 0, viewport: 0 });
  const nextReport = useRef(0);
  const report = (change: { content?: number; viewport?: number }) => {
    heights.current = { ...heights.current, ...change };
    if (horizontal) return;
    // Rows that arrive late make the content taller first, and the room for it a moment later.
    cancelAnimationFrame(nextReport.current);
    // Reads the ref when the frame runs, so several changes before it end in one report with the
    // latest pair.
    nextReport.current = requestAnimationFrame(() =>
      reportOverflow?.(heights.current.content, heights.current.viewport),
    );
  };
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      {...rest}
      keyboardDismissMode={dismissMode(keyboardDismissMode)}
      horizontal={horizontal}
      style={fills ? filling(style) : style}
      contentContainerStyle={[
        contentContainerStyle,
        headerInset > 0 && { paddingTop: headerInset + ownPaddingTop(contentContainerStyle) },
      ]}
      onLayout={(event) => {
        report({ viewport: event.nativeEvent.layout.height });
        onLayout?.(event);
      }}
      onContentSizeChange={(width, height) => {
        report({ content: height });
        onContentSizeChange?.(width, height);
      }}
    />
  );
}

/** The limits that an owner sets hold only until the sheet has expanded. */
function filling(style: SheetScrollProps['style']): ViewStyle {
  // A `maxHeight` or `height` left in place would keep the list small inside the expanded sheet
  // despite `flex: 1`.
  const { maxHeight: _maxHeight, height: _height, ...rest } = StyleSheet.flatten(style) ?? {};
  return { ...rest, flex: 1 };
}

/**
 * The inset replaces the owner's top padding, so that padding is added back: an inset of 72 and a
 * `padding` of 16 give 88. The most specific key wins, and a percentage counts as 0.
 */
function ownPaddingTop(style: SheetScrollProps['contentContainerStyle']) {
  const { paddingTop, paddingVertical, padding } = StyleSheet.flatten(style) ?? {};
  const own = paddingTop ?? paddingVertical ?? padding;
  return typeof own === 'number' ? own : 0;
}
