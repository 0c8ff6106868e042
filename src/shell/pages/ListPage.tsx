import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, ListSearchField, RowSeparator, Screen } from '@/ui';
import { space } from '@/ui/tokens';
import { PageHeader, type PageHeaderProps } from './PageHeader';
import { PageList, type PageListProps } from './PageList';
import { rowColumn } from './pageLayout';
import { summaryWhile } from './pageQuery';

type ListPageProps<Row extends { id: string }> = PageHeaderProps &
  Pick<
    PageListProps<Row>,
    | 'query'
    | 'errorLabel'
    | 'emptyLabel'
    | 'emptyIcon'
    | 'emptyAction'
    | 'footer'
    | 'scrollResetKey'
    | 'whenScrolled'
  > & {
    /** How much there is, as `listSummary` words it; for a page without a description. */
    summary?: string;
    /** Undefined until they are read. */
    rows: readonly Row[] | undefined;
    renderRow: (row: Row) => ReactElement;
    separator?: keyof typeof SEPARATORS;
    /** Above the search: advice, sums. */
    intro?: ReactNode;
    search?: ListSearch;
    /** Below the search: chips. */
    filters?: ReactNode;
    /** Sheets. */
    children?: ReactNode;
  };

type ListSearch = {
  /** "Buscar grupo" */
  label: string;
  text: string;
  onChange: (text: string) => void;
  /** Where nothing matches. */
  emptyLabel: string;
};

const SEPARATORS = {
  /** Begins where the texts of a row with an icon do. */
  line: () => <Line />,
  /** The same for a row with a small icon in a disc, or with somebody's picture. */
  discLine: () => <Line inset={48} />,
  personLine: () => <Line inset={64} />,
  fullLine: () => <Line inset={0} />,
  /** Cards stand apart. */
  gap: () => <View style={styles.gap} />,
  /** The rows draw what divides them. */
  none: undefined,
};

const Line = ({ inset }: { inset?: number }) => (
  <View style={rowColumn}>
    <RowSeparator inset={inset} />
  </View>
);

/** A page that lists records: a query, a row and a few texts. */
export function ListPage<Row extends { id: string }>({
  title,
  description,
  summary,
  actions,
  create,
  query,
  rows = [],
  renderRow,
  separator = 'line',
  intro,
  search,
  filters,
  emptyLabel,
  emptyAction,
  children,
  ...list
}: ListPageProps<Row>) {
  const isSearching = Boolean(search?.text.trim());
  return (
    <Screen
      scroll={false}
      padded={false}
      header={
        <PageHeader
          title={title}
          description={description ?? summaryWhile(query) ?? summary}
          actions={actions}
          create={create}
        />
      }
      // The list scrolls under the header.
      contentStyle={styles.content}
    >
      <PageList
        {...list}
        query={query}
        rows={rows}
        renderRow={(row) => (
          // By its id: the list lends the place of one record to another.
          <View key={row.id} style={rowColumn}>
            {renderRow(row)}
          </View>
        )}
        Separator={SEPARATORS[separator]}
        header={
          intro || search || filters ? (
            <View style={[rowColumn, styles.head]}>
              {intro}
              {search ? (
                <ListSearchField
                  label={search.label}
                  text={search.text}
                  onChange={search.onChange}
                />
              ) : null}
              {filters}
            </View>
          ) : null
        }
        emptyLabel={search && isSearching ? search.emptyLabel : emptyLabel}
        emptyAction={
          create && !isSearching && create.emptyLabel ? (
            <Button title={create.emptyLabel} fullWidth={false} onPress={create.onPress} />
          ) : (
            emptyAction
          )
        }
      />
      {children}
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 0 },
  head: { gap: space.lg, paddingBottom: space.md },
  gap: { height: space.md },
});
