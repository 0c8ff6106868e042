import { type ReactNode, use, useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { modality } from '@/platform/modality';
import { SheetHeader } from './SheetHeader';
import {
  BehindHeaderContext,
  CoverSheetContext,
  NestedSheetContext,
  SheetExpandedContext,
  SheetOverflowContext,
} from './sheetContexts';
import { SHEET_BG, SHEET_EDGE, SHEET_HEADER_HEIGHT } from './sheetTokens';
import { useSheetMotion } from './useSheetMotion';
import { useSheetSize } from './useSheetSize';

export type SheetPanelProps = {
  isShown: boolean;
  onHidden: () => void;
  onClose: () => void;
  title?: string;
  description?: string;
  headerLeft?: ReactNode;
  /** Stands under the title, such as a search field. */
  headerAccessory?: ReactNode;
  /** The content runs under the header and leaves `useSheetHeaderInset` free at its top. */
  contentBehindHeader?: boolean;
  /** As tall as the content, or always the full height. */
  mode?: 'content' | 'full';
  /** Sheets that open on top of this one. */
  sheets?: ReactNode;
  children?: ReactNode;
};

export function SheetPanel({
  isShown,
  onHidden,
  onClose,
  title,
  description,
  headerLeft,
  headerAccessory,
  contentBehindHeader = true,
  mode = 'content',
  sheets,
  children,
}: SheetPanelProps) {
  const size = useSheetSize(isShown, mode === 'full');
  const motion = useSheetMotion({ ...size, isShown, onClose, onHidden });
  const [measuredAccessory, setMeasuredAccessory] = useState(0);
  const accessoryHeight = headerAccessory ? measuredAccessory : 0;
  const headerBand = SHEET_HEADER_HEIGHT + accessoryHeight;
  const [coverCount, setCoverCount] = useState(0);
  useCoverOfParent(isShown);
  return (
    <>
      <View style={StyleSheet.absoluteFill} {...modality.dormant(coverCount > 0)}>
        <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, motion.backdropStyle]}>
          <Pressable role="button" aria-label="Cerrar" style={styles.fill} onPress={onClose} />
        </Animated.View>
        <Animated.View
          role="dialog"
          aria-modal
          aria-label={title}
          style={[
            styles.panel,
            { top: size.topLine, height: size.panelH, width: size.width },
            motion.panelStyle,
          ]}
        >
          <View
            style={size.isFull ? styles.fill : { maxHeight: size.panelH }}
            onLayout={({ nativeEvent }) => {
              if (!size.isFull) size.onContentHeight(nativeEvent.layout.height);
            }}
          >
            {contentBehindHeader ? null : <View style={{ height: headerBand }} />}
            <SheetOverflowContext value={size.reportOverflow}>
              <SheetExpandedContext value={size.isExpanded}>
                <BehindHeaderContext value={contentBehindHeader ? headerBand : 0}>
                  <NestedSheetContext value={false}>{children}</NestedSheetContext>
                </BehindHeaderContext>
              </SheetExpandedContext>
            </SheetOverflowContext>
          </View>
          <SheetHeader
            title={title}
            description={description}
            onClose={onClose}
            left={headerLeft}
            dragging={motion.dragging}
            dragGesture={motion.dragGesture}
            accessory={headerAccessory}
            accessoryHeight={accessoryHeight}
            onAccessoryLayout={setMeasuredAccessory}
          />
          <View style={styles.edge} />
        </Animated.View>
      </View>
      <NestedSheetContext value={true}>
        <CoverSheetContext value={setCoverCount}>{sheets}</CoverSheetContext>
      </NestedSheetContext>
    </>
  );
}

/** Keyboard and screen reader stay out of a sheet while another one stands on it. */
function useCoverOfParent(isShown: boolean) {
  const setCoverCount = use(CoverSheetContext);
  useEffect(() => {
    if (!isShown) return;
    setCoverCount?.((count) => count + 1);
    return () => setCoverCount?.((count) => count - 1);
  }, [isShown, setCoverCount]);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  backdrop: { backgroundColor: 'rgba(0,0,0,0.45)' },
  panel: {
    position: 'absolute',
    alignSelf: 'center',
    overflow: 'hidden',
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: SHEET_BG,
  },
  edge: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: 1,
    backgroundColor: SHEET_EDGE,
    pointerEvents: 'none',
  },
});
