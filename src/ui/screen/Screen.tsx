/*
 * Lays out a whole screen: a frame clear of the safe-area edges, content that scrolls or stays
 * fixed, and a header and footer that float over it. `Screen` gets the spaces from `frameSpace`
 * and `contentSpace` and leaves all scrolling to `ScrollingContent`. There the room below the
 * content follows the keyboard, and pulling down refreshes if `onRefresh` is given.
 */
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colors } from '../tokens';
import { contentSpace, frameSpace, type ScreenEdge } from './contentSpace';
import { PullToRefresh } from './PullToRefresh';
import { scrollsDown } from './scrollsDown';
import { useCoveredByKeyboard } from './useCoveredByKeyboard';
import { useDockClearance } from './useDockClearance';

export type ScreenProps = {
  children?: ReactNode;
  /** Floats over the top; the content scrolls under it. */
  header?: ReactNode;
  /** Floats over the bottom. */
  footer?: ReactNode;
  /**
   * Also the default of `reserveDock`. Without scrolling, the props for refreshing, the keyboard,
   * insets and the scroll reset have no effect.
   */
  scroll?: boolean;
  padded?: boolean;
  /**
   * Without `bottom` no room is kept for the dock, whatever `reserveDock` says.
   */
  edges?: readonly ScreenEdge[];
  contentStyle?: StyleProp<ViewStyle>;
  /** Keeps room for the shell's dock; scrolling screens do unless told otherwise. */
  reserveDock?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** Keeps the focused input this far above the keyboard. */
  keyboardFocusClearance?: number;
  /** Turns the platform's own inset adjustments off. */
  manualScrollInsets?: boolean;
  /** Every new value shows the top of the content. */
  scrollResetKey?: string | number;
};

const DEFAULT_EDGES: readonly ScreenEdge[] = ['top', 'bottom'];

export function Screen({
  children,
  header,
  footer,
  scroll = true,
  padded = true,
  edges = DEFAULT_EDGES,
  contentStyle,
  reserveDock,
  ...scrolling
}: ScreenProps) {
  const insets = useSafeAreaInsets();
  const dockClearance = useDockClearance();
  const layout = { edges, insets, hasHeader: Boolean(header) };
  // `contentStyle` comes last, so its `paddingBottom` replaces the dock's room. A plain `padding`
  // doesn't: the computed `paddingTop` and `paddingBottom` are more specific and still count.
  const style = [
    contentSpace({ ...layout, scroll, padded, reserveDock, dockClearance }),
    contentStyle,
  ];
  return (
    <View style={[styles.frame, frameSpace(layout)]}>
      <StatusBar style="light" />
      {/* First in the page's order, too: people reach and hear its search before what that finds. */}
      {header ? <View style={[styles.floating, styles.top]}>{header}</View> : null}
      {scroll ? (
        <ScrollingContent {...scrolling} style={style}>
          {children}
        </ScrollingContent>
      ) : (
        <View style={[styles.fill, style]}>{children}</View>
      )}
      {footer ? <View style={[styles.floating, styles.bottom]}>{footer}</View> : null}
    </View>
  );
}

type ScrollingContentProps = Pick<
  ScreenProps,
  | 'children'
  | 'onRefresh'
  | 'refreshing'
  | 'keyboardFocusClearance'
  | 'manualScrollInsets'
  | 'scrollResetKey'
> & { style: StyleProp<ViewStyle> };

function ScrollingContent({
  children,
  style,
  onRefresh,
  refreshing = false,
  keyboardFocusClearance,
  manualScrollInsets = false,
  scrollResetKey,
}: ScrollingContentProps) {
  const scrollView = useRef<ScrollView>(null);
  const { covered, ...tracking } = useCoveredByKeyboard(scrollView, keyboardFocusClearance);
  // The space is spread over nested styles; only the flattened one tells which paddings hold in
  // the end.
  const flatStyle = StyleSheet.flatten(style);

  useEffect(() => {
    // Without a key the position is left alone, also when the content changes.
    if (scrollResetKey === undefined) return;
    scrollView.current?.scrollTo({ y: 0, animated: false });
  }, [scrollResetKey]);

  // `covered` stands last in the content's style and takes the place of the bottom space: with a
  // keyboard of 300 and a clearance of 112, a space of 104 becomes 412, not 516.
  return (
    <ScrollView
      ref={scrollView}
      style={[styles.fill, scrollsDown(flatStyle)]}
      contentContainerStyle={[styles.content, style, covered > 0 && { paddingBottom: covered }]}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="interactive"
      refreshControl={
        onRefresh && (
          <PullToRefresh
            refreshing={refreshing}
            onRefresh={onRefresh}
            // Below the header, which would cover it.
            progressViewOffset={Number(flatStyle.paddingTop ?? 0)}
          />
        )
      }
      {...tracking}
      {...(manualScrollInsets && MANUAL_INSETS)}
    >
      {children}
    </ScrollView>
  );
}

/**
 * `as const` keeps `never` a literal, which the type of the `ScrollView` prop asks for.
 */
const MANUAL_INSETS = {
  automaticallyAdjustContentInsets: false,
  automaticallyAdjustKeyboardInsets: false,
  automaticallyAdjustsScrollIndicatorInsets: false,
  contentInsetAdjustmentBehavior: 'never',
} as const;

/**
 * With `box-none`, touches beside a bar's own children reach the content below. The header comes
 * before the content in the page's order and needs its `zIndex` to lie above it; the footer comes
 * after and needs none.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: colors.bg },
  fill: { flex: 1 },
  content: { flexGrow: 1 },
  floating: { position: 'absolute', left: 0, right: 0, pointerEvents: 'box-none' },
  top: { top: 0, zIndex: 1 },
  bottom: { bottom: 0 },
});
