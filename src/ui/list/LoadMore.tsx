/*
 * Draws a button that asks for the next page, with the error above it when the last attempt
 * failed. Both the first attempt and a retry go through the same `loadMore`.
 */
import { StyleSheet, View } from 'react-native';
import { useNextPage } from '@/core/cache/useNextPage';
import { Button } from '../button/Button';
import { Text } from '../text/Text';
import { space } from '../tokens';
import type { MorePages } from './useLoadAtEnd';

/** Stands below the last row while the server has more. */
export function LoadMore({ pages, errorLabel }: { pages: MorePages; errorLabel: string }) {
  const { isLoadingMore, loadMore } = useNextPage(pages);
  // This return has to stay below the hook, which must run on every draw.
  if (!pages.hasNextPage) return null;
  // A retry hides the old error while it runs; if it fails too, the message and "Reintentar" come
  // back.
  const hasFailed = pages.isFetchNextPageError && !isLoadingMore;
  return (
    <View style={styles.more}>
      {hasFailed ? (
        <Text tone="muted" aria-live="polite" style={styles.failure}>
          {errorLabel}
        </Text>
      ) : null}
      <Button
        title={hasFailed ? 'Reintentar' : 'Cargar más'}
        accessibilityLabel={isLoadingMore ? 'Cargando…' : undefined}
        variant="secondary"
        loading={isLoadingMore}
        onPress={loadMore}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  more: { gap: space.sm },
  failure: { textAlign: 'center' },
});
