import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BottomSheet, IconTile, SearchField, SheetScroll, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import type { Category } from '../types';
import { CategoryRow } from './CategoryRow';
import { buildCategoryTree, filterCategories } from './categoryTree';
import { PickerRow } from './PickerRow';

type CategoryPickerSheetProps = {
  visible: boolean;
  onClose: () => void;
  categories: readonly Category[];
  /** Null for the first row. */
  activeId: string | null;
  /** The first row's colour, as "#RRGGBB". */
  color: string;
  onSelect: (id: string | null) => void;
  /** The first row, which chooses no category. */
  allLabel?: string;
  allSubtitle?: string;
};

export function CategoryPickerSheet({
  visible,
  onClose,
  categories,
  activeId,
  color,
  onSelect,
  allLabel = 'Todos los productos',
  allSubtitle = `${categories.length} ${categories.length === 1 ? 'categoría' : 'categorías'}`,
}: CategoryPickerSheetProps) {
  const [query, setQuery] = useState('');
  const choose = (id: string | null) => {
    onSelect(id);
    onClose();
  };
  const rowOf = (category: Category, isNested = false) => (
    <CategoryRow
      key={category.id}
      category={category}
      isSelected={category.id === activeId}
      isNested={isNested}
      onPress={() => choose(category.id)}
    />
  );
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      mode="full"
      title="Categorías"
      headerAccessory={
        <View style={styles.search}>
          <SearchField
            editable
            value={query}
            onChangeText={setQuery}
            aria-label="Buscar categoría"
            placeholder="Buscar categoría"
            clearLabel="Limpiar búsqueda"
            focusColor={color}
          />
        </View>
      }
    >
      <SheetScroll keyboardDismissMode="on-drag" contentContainerStyle={styles.list}>
        {query.trim() ? (
          <Matches
            query={query.trim()}
            rows={filterCategories(categories, query).map((one) => rowOf(one))}
          />
        ) : (
          <>
            <PickerRow
              leading={<IconTile icon={LayoutGrid} tint={color} />}
              title={allLabel}
              subtitle={allSubtitle}
              label={allLabel}
              tint={color}
              isSelected={activeId === null}
              onPress={() => choose(null)}
            />
            {buildCategoryTree(categories).map(({ children, ...root }) => (
              <View key={root.id}>
                {rowOf(root)}
                {children.length > 0 ? (
                  <View style={styles.children}>{children.map((child) => rowOf(child, true))}</View>
                ) : null}
              </View>
            ))}
          </>
        )}
      </SheetScroll>
    </BottomSheet>
  );
}

const Matches = ({ query, rows }: { query: string; rows: ReactNode[] }) =>
  rows.length > 0 ? (
    rows
  ) : (
    <Text
      tone="faint"
      style={styles.nothing}
    >{`Sin categorías que coincidan con “${query}”.`}</Text>
  );

const styles = StyleSheet.create({
  search: { paddingHorizontal: space.lg },
  list: { gap: space.xs, paddingHorizontal: space.lg, paddingBottom: space.xxl },
  children: {
    marginLeft: space.xl + space.sm,
    paddingLeft: space.sm,
    borderLeftWidth: 1,
    borderColor: colors.border,
  },
  nothing: { paddingVertical: space.xl, textAlign: 'center' },
});
