/*
 * Shows the categories in a searchable sheet and reports the one chosen. Without a query there is
 * a first row for no category, then the tree with children indented below their parent. A query
 * replaces all this with a flat list of matches, without the first row. A choice is reported first
 * and then closes the sheet.
 */
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { StyleSheet, View } from 'react-native';
import { IconTile } from '@/ui';
import { PickerRow } from '@/ui/select/PickerRow';
import { PickerSheet } from '@/ui/select/PickerSheet';
import { colors, space } from '@/ui/tokens';
import type { Category } from '../types';
import { CategoryRow } from './CategoryRow';
import { buildCategoryTree, filterCategories } from './categoryTree';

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
  /** Offers to create the category that is missing. */
  onCreate?: (name: string) => void;
};

/**
 * The default allSubtitle counts the whole list, nested ones included: '1 categoría' for one, '0
 * categorías' for none.
 */
export function CategoryPickerSheet({
  visible,
  onClose,
  categories,
  activeId,
  color,
  onSelect,
  allLabel = 'Todos los productos',
  allSubtitle = `${categories.length} ${categories.length === 1 ? 'categoría' : 'categorías'}`,
  onCreate,
}: CategoryPickerSheetProps) {
  const choose = (id: string | null) => {
    onSelect(id);
    onClose();
  };
  // Search results leave out isNested, so a subcategory found that way looks like a main one. They
  // are mapped through an arrow function because map would otherwise pass the index as isNested.
  const rowOf = (category: Category, isNested = false) => (
    <CategoryRow
      key={category.id}
      category={category}
      isSelected={category.id === activeId}
      isNested={isNested}
      onPress={() => choose(category.id)}
    />
  );
  // A function, so that the tree isn't built while a query is shown. Taking `children` out of each
  // root leaves the category itself for rowOf.
  const tree = () => [
    <PickerRow
      key="all"
      leading={<IconTile icon={LayoutGrid} tint={color} />}
      title={allLabel}
      subtitle={allSubtitle}
      tint={color}
      isSelected={activeId === null}
      onPress={() => choose(null)}
    />,
    ...buildCategoryTree(categories).map(({ children, ...root }) => (
      <View key={root.id}>
        {rowOf(root)}
        {children.length > 0 ? (
          <View style={styles.children}>{children.map((child) => rowOf(child, true))}</View>
        ) : null}
      </View>
    )),
  ];
  return (
    <PickerSheet
      visible={visible}
      onClose={onClose}
      title="Categorías"
      searchLabel="Buscar categoría"
      noneLabel="Sin categorías"
      creation={onCreate && { label: 'Crear categoría', onPress: onCreate }}
      color={color}
      rowsFor={(query) =>
        query ? filterCategories(categories, query).map((one) => rowOf(one)) : tree()
      }
    />
  );
}

const styles = StyleSheet.create({
  children: {
    marginLeft: space.xl + space.sm,
    paddingLeft: space.sm,
    borderLeftWidth: 1,
    borderColor: colors.border,
  },
});
