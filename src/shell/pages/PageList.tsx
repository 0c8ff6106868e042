import { type ComponentType, type ReactElement, type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { StateView, useDockClearance } from '@/ui';
import type { Icon } from '@/ui/icon';
import { LoadMore } from '@/ui/list/LoadMore';
import { type MorePages, useLoadAtEnd } from '@/ui/list/useLoadAtEnd';
import { VirtualList, type VirtualListRef } from '@/ui/list/VirtualList';
import { PullToRefresh } from '@/ui/screen/PullToRefresh';
import { space } from '@/ui/tokens';
import { rowColumn, useHeaderSpace } from './pageLayout';
import { type PageQuery, pageState, usePull, useReadAtReturn } from './pageQuery';
import { useHeaderSight } from './useHeaderSight';

type PageListTexts = {
  errorLabel: string;
  emptyLabel: string;
  emptyIcon?: Icon;
  /** A button that ends the emptiness. */
  emptyAction?: ReactNode;
};

export type PageListProps<Row extends { id: string }> = PageListTexts & {
  query: PageQuery | (PageQuery & MorePages);
  rows: readonly Row[];
  renderRow: (row: Row) => ReactElement;
  Separator?: ComponentType;
  /** The first thing that scrolls. It stays when there is nothing to list. */
  header?: ReactElement | null;
  /** After the last row. */
  footer?: ReactNode;
  /** As many as fit into the list's own width. */
  columns?: (width: number) => number;
  /** On both sides. The header still reaches from edge to edge. */
  margin?: number;
  /** Every new value shows the top of the list. */
  scrollResetKey?: string;
  /** Stands below the page's header while the list's own one is out of sight, and can lead back to it. */
  whenScrolled?: (backToTop: () => void) => ReactNode;
};

/** A list this short is drawn whole: its rows keep their state, and a browser's own search finds them. */
const SHORT_LIST = 30;
const WHOLE_LIST = { drawDistance: 20_000 };

/** The rows below a page's floating header. Of a long list only those in sight are drawn. */
export function PageList<Row extends { id: string }>({
  query,
  rows,
  renderRow,
  Separator,
  header,
  footer,
  columns,
  margin = 0,
  scrollResetKey,
  whenScrolled,
  ...texts
}: PageListProps<Row>) {
  const list = useRef<VirtualListRef<Row>>(null);
  const { headerSpace } = useHeaderSpace();
  const bottomInset = useSafeAreaInsets().bottom;
  const dockClearance = useDockClearance();
  const state = pageState(query);
  const pulling = usePull(query);
  useReadAtReturn(query);
  const pages = 'fetchNextPage' in query ? query : undefined;
  const loadAtEnd = useLoadAtEnd(pages);
  const { isOutOfSight, ...watching } = useHeaderSight();

  // biome-ignore lint/correctness/useExhaustiveDependencies: what is listed is another list then
  useEffect(() => {
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [scrollResetKey]);

  const rowList = (
    <VirtualList
      ref={list}
      data={rows}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => renderRow(item)}
      ItemSeparatorComponent={Separator}
      columns={columns}
      maintainVisibleContentPosition={{ disabled: true }}
      contentContainerStyle={{
        paddingTop: headerSpace,
        paddingHorizontal: margin,
        paddingBottom: bottomInset + dockClearance,
      }}
      refreshControl={<PullToRefresh {...pulling} progressViewOffset={headerSpace} />}
      ListHeaderComponent={
        header && whenScrolled ? <View onLayout={watching.onLayout}>{header}</View> : header
      }
      ListHeaderComponentStyle={{ marginHorizontal: -margin }}
      ListEmptyComponent={
        <View style={rowColumn}>
          <StateView
            {...texts}
            loading={state === 'loading'}
            error={state === 'failed'}
            onRetry={() => void query.refetch()}
            empty
          />
        </View>
      }
      ListFooterComponent={
        rows.length > 0 ? (
          <View style={[rowColumn, styles.end]}>
            {pages ? <LoadMore pages={pages} errorLabel={texts.errorLabel} /> : null}
            {footer}
          </View>
        ) : null
      }
      {...(rows.length <= SHORT_LIST && WHOLE_LIST)}
      onEndReachedThreshold={0.5}
      onEndReached={loadAtEnd}
      {...(whenScrolled && { onScroll: watching.onScroll, scrollEventThrottle: 16 })}
    />
  );
  if (!whenScrolled) return rowList;
  return (
    <>
      {rowList}
      {isOutOfSight ? (
        <View style={[rowColumn, styles.pinned, { top: headerSpace }]}>
          {whenScrolled(() => list.current?.scrollToOffset({ offset: 0, animated: true }))}
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  end: { gap: space.lg, paddingTop: space.lg },
  pinned: { position: 'absolute', left: 0, right: 0, marginHorizontal: 'auto' },
});
