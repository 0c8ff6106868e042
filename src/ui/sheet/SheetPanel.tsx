import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { placeOf } from '../layout/placeOf';
import { useBreakpoint } from '../layout/useBreakpoint';
import { Pressable } from '../motion/Pressable';
import { useReportedSheet } from '../toast/sheetTops';
import { SheetHeader } from './SheetHeader';
import type { SheetTitlesProps } from './SheetTitles';
import {
  BehindHeaderContext,
  LowerSheetContext,
  SheetExpandedContext,
  SheetOverflowContext,
} from './sheetContexts';
import { LARGE_FIGURE_ROOM, SHEET_BG, SHEET_EDGE, SHEET_HEADER_HEIGHT } from './sheetTokens';
import { useSheetMotion } from './useSheetMotion';
import { useSheetSize } from './useSheetSize';

const CORNER = 24;

export type SheetPanelProps = SheetTitlesProps & {
  isShown: boolean;
  onHidden: () => void;
  onClose: () => void;
  /** What people hear of a sheet without a title. */
  'aria-label'?: string;
  headerLeft?: ReactNode;
  /** Stands under the title, such as a search field. */
  headerAccessory?: ReactNode;
  /** The content runs under the header and leaves `useSheetHeaderInset` free at its top. */
  contentBehindHeader?: boolean;
  /** As tall as the content, or always the full height. */
  mode?: 'content' | 'full';
  /** Sheets that open on top of this one. An owner that closes this one closes them too. */
  sheets?: ReactNode;
  children?: ReactNode;
};

export function SheetPanel({
  isShown,
  onHidden,
  onClose,
  title,
  'aria-label': name,
  description,
  figure,
  headerLeft,
  headerAccessory,
  contentBehindHeader = true,
  mode = 'content',
  sheets,
  children,
}: SheetPanelProps) {
  const size = useSheetSize(isShown, mode === 'full');
  const { dragGesture, dragging, stand, holdUnderFinger, panelStyle, backdropStyle } =
    useSheetMotion({ ...size, isShown, onClose, onHidden });
  const accessory = useRef<View>(null);
  const [measuredAccessory, setMeasuredAccessory] = useState(0);
  const hasAccessory = Boolean(headerAccessory);
  const accessoryHeight = hasAccessory ? measuredAccessory : 0;
  // Later, the content would move down under a finger that is already there.
  useLayoutEffect(() => {
    if (hasAccessory) setMeasuredAccessory(Math.ceil(placeOf(accessory.current).height));
  }, [hasAccessory]);
  useReportedSheet(isShown ? size.shownTop : null);
  const { isShort } = useBreakpoint();
  const figureRoom = figure === undefined || isShort ? 0 : LARGE_FIGURE_ROOM;
  const headerBand = SHEET_HEADER_HEIGHT + accessoryHeight + figureRoom;
  return (
    <>
      <Animated.View
        {...holdUnderFinger}
        style={[StyleSheet.absoluteFill, styles.backdrop, backdropStyle]}
      >
        <Pressable
          role="button"
          aria-label="Cerrar"
          tabIndex={-1}
          style={styles.fill}
          onPress={(event) => {
            // Who knows the sheet by heart taps where its button is about to be.
            if (size.isBeside(event)) onClose();
          }}
        />
      </Animated.View>
      <Animated.View
        onPointerDown={stand}
        role="dialog"
        aria-modal
        aria-label={name ?? title}
        style={[
          styles.panel,
          { top: size.topLine, height: size.panelH, width: size.width },
          panelStyle,
        ]}
      >
        {/* First in the sheet's order, though it lies over the header: a search comes before what it finds. */}
        {hasAccessory ? (
          <View
            ref={accessory}
            style={styles.accessory}
            onLayout={({ nativeEvent }) =>
              setMeasuredAccessory(Math.ceil(nativeEvent.layout.height))
            }
          >
            {headerAccessory}
          </View>
        ) : null}
        <View
          {...holdUnderFinger}
          style={size.isFull ? styles.fill : { maxHeight: size.panelH }}
          onLayout={({ nativeEvent }) => {
            if (!size.isFull) size.onContentHeight(nativeEvent.layout.height);
          }}
        >
          {contentBehindHeader ? null : <View style={{ height: headerBand }} />}
          <SheetOverflowContext value={size.reportOverflow}>
            <SheetExpandedContext value={size.isExpanded}>
              <BehindHeaderContext value={contentBehindHeader ? headerBand : 0}>
                {children}
              </BehindHeaderContext>
            </SheetExpandedContext>
          </SheetOverflowContext>
        </View>
        <SheetHeader
          title={title}
          description={description}
          figure={figure}
          onClose={onClose}
          left={headerLeft}
          dragging={dragging}
          dragGesture={dragGesture}
          height={headerBand}
        />
        <View style={[styles.edge, size.isNarrow && styles.sides]} />
      </Animated.View>
      <LowerSheetContext value={{ isShown }}>{sheets}</LowerSheetContext>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  backdrop: { backgroundColor: 'rgba(0,0,0,0.45)' },
  panel: {
    position: 'absolute',
    alignSelf: 'center',
    overflow: 'hidden',
    borderTopLeftRadius: CORNER,
    borderTopRightRadius: CORNER,
    backgroundColor: SHEET_BG,
  },
  accessory: { position: 'absolute', zIndex: 1, top: 56, left: 0, right: 0 },
  edge: {
    position: 'absolute',
    inset: 0,
    borderTopWidth: 1,
    borderTopLeftRadius: CORNER,
    borderTopRightRadius: CORNER,
    borderColor: SHEET_EDGE,
    pointerEvents: 'none',
  },
  // Where it doesn't reach the window's sides, nothing else sets it off from the dark behind it.
  sides: { borderLeftWidth: 1, borderRightWidth: 1 },
});
