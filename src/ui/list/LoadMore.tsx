import { StyleSheet, View } from 'react-native';
import { Button } from '../button/Button';
import { Text } from '../text/Text';
import { space } from '../tokens';
import type { MorePages } from './useLoadAtEnd';

/** Stands below the last row while the server has more. */
export function LoadMore({ pages, errorLabel }: { pages: MorePages; errorLabel: string }) {
  const { hasNextPage, isFetching, isFetchingNextPage, isFetchNextPageError } = pages;
  if (!hasNextPage) return null;
  const hasFailed = isFetchNextPageError && !isFetchingNextPage;
  return (
    <View style={styles.more}>
      {hasFailed ? (
        <Text tone="muted" aria-live="polite" style={styles.failure}>
          {errorLabel}
        </Text>
      ) : null}
      <Button
        title={hasFailed ? 'Reintentar' : 'Cargar más'}
        accessibilityLabel={isFetchingNextPage ? 'Cargando…' : undefined}
        variant="secondary"
        loading={isFetchingNextPage}
        onPress={() => isFetching || void pages.fetchNextPage()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  more: { gap: space.sm },
  failure: { textAlign: 'center' },
});
