/*
 * Shows the deleted categories on a sheet, each with a button that restores it. The outer
 * component owns only the frame and the closing; the inner one reads the data and chooses between
 * spinner, error, empty text and list. Restoring leaves the sheet open, so several can be brought
 * back in a row.
 */
import { StyleSheet, View } from 'react-native';
import type { Category } from '@/domain/catalog/categories/types';
import { BottomSheet, Button, Card, SheetScroll, Spinner, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { font, radius, space } from '@/ui/tokens';
import { useDeletedCategories } from '../useDeletedCategories';

export function DeletedCategoriesSheet({ onClose }: { onClose: () => void }) {
  return (
    <BottomSheet
      visible
      title="Categorías eliminadas"
      contentBehindHeader={false}
      onClose={onClose}
    >
      <View style={styles.body}>
        <DeletedCategories />
        <Button title="Listo" onPress={onClose} />
      </View>
    </BottomSheet>
  );
}

/**
 * The order of the returns matters: the data is an empty list while loading and after a failed
 * load, so the check for none comes last. Earlier, it would claim that nothing was deleted.
 */
function DeletedCategories() {
  const appColor = useAppColor();
  const { categories, isLoading, isError, isBusy, refetch, restore } = useDeletedCategories();
  if (isLoading) return <Spinner color={appColor} style={styles.loading} />;
  // Covers a failed first load only. When a later refresh fails, the list that was already there
  // stays in sight.
  if (isError) {
    return (
      <>
        <Text role="alert" tone="danger">
          No se pudieron cargar.
        </Text>
        <Button title="Reintentar" variant="secondary" onPress={refetch} />
      </>
    );
  }
  // Reached only with an answer from the service, so the text is a fact and not a guess.
  if (categories.length === 0) return <Text tone="faint">No hay categorías eliminadas.</Text>;
  return (
    <SheetScroll style={styles.list} contentContainerStyle={styles.cards}>
      {categories.map((category) => (
        <DeletedCategory
          key={category.id}
          category={category}
          isBusy={isBusy}
          onRestore={() => void restore(category)}
        />
      ))}
    </SheetScroll>
  );
}

type DeletedCategoryProps = { category: Category; isBusy: boolean; onRestore: () => void };

/**
 * The busy state is shared by the whole list: while one category is being restored, every restore
 * button is faded and takes no press, so restorations run one after another.
 */
function DeletedCategory({ category: { name }, isBusy, onRestore }: DeletedCategoryProps) {
  const appColor = useAppColor();
  return (
    <Card style={styles.card}>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.strong}>
          {name}
        </Text>
        <Text variant="caption" tone="faint">
          Eliminada · sus productos siguen guardados
        </Text>
      </View>
      <Pressable
        role="button"
        aria-label={`Restaurar ${name}`}
        aria-disabled={isBusy}
        disabled={isBusy}
        onPress={onRestore}
        style={({ pressed }) => [styles.link, (pressed || isBusy) && styles.faded]}
      >
        <Text style={[styles.strong, { color: appColor }]}>Restaurar</Text>
      </Pressable>
    </Card>
  );
}

/**
 * The body and the list may both shrink, so that on a low screen the list scrolls and the button
 * below it keeps its place. The list stops growing at 380.
 */
const styles = StyleSheet.create({
  body: { flexShrink: 1, gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.xl },
  loading: { paddingVertical: space.lg },
  list: { flexShrink: 1, maxHeight: 380 },
  cards: { gap: space.sm },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.medium },
  link: { minHeight: 44, justifyContent: 'center', borderRadius: radius.sm },
  faded: { opacity: 0.5 },
});
