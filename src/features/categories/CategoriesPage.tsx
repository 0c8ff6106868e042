/*
 * Lists the categories, nested below their parents, and opens the sheets that belong to them. Two
 * independent states decide what lies over the list: one for the form, one for the order and the
 * deleted ones. People without the permission to edit get the same list, but no header actions, no
 * create button and rows that can't be pressed.
 */
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  useManageableCategories,
  useReorderCategories,
} from '@/domain/catalog/categories/categoryQueries';
import { CategoryFormSheet } from '@/domain/catalog/categories/form/CategoryFormSheet';
import type { Category } from '@/domain/catalog/categories/types';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import { ListPage } from '@/shell/pages/ListPage';
import { HeaderAction, listSummary } from '@/ui';
import { categoryRows } from './categoryRows';
import { CategoryRow } from './components/CategoryRow';
import { DeletedCategoriesSheet } from './components/DeletedCategoriesSheet';

export function CategoriesPage() {
  const query = useManageableCategories();
  const { mutateAsync: saveOrder } = useReorderCategories();
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  // The category being edited, 'new' for an empty form, or null while the form is closed. The form
  // is keyed by it, so another category starts with its own values instead of those left in the
  // fields.
  const [edited, setEdited] = useState<Category | 'new' | null>(null);
  // One value for both sheets, so they can't be open together.
  const [sheet, setSheet] = useState<'order' | 'deleted' | null>(null);
  const categories = query.data ?? [];
  // Only the list is grouped by parent. The form and the order sheet get the categories as they
  // came.
  const rows = categoryRows(categories);
  return (
    <ListPage
      title="Categorías"
      summary={listSummary(categories.length, null, 'categorías', 'categoría')}
      actions={
        isEditor ? (
          <>
            <HeaderAction
              icon={ArrowUpDown}
              label="Ordenar categorías"
              onPress={() => setSheet('order')}
            />
            <HeaderAction
              icon={Trash2}
              label="Categorías eliminadas"
              onPress={() => setSheet('deleted')}
            />
          </>
        ) : null
      }
      create={
        isEditor && {
          label: 'Nueva categoría',
          emptyLabel: 'Crear categoría',
          // 'new' becomes undefined for the form, which is how it is told that there is no
          // category yet.
          onPress: () => setEdited('new'),
        }
      }
      query={query}
      rows={rows}
      separator="fullLine"
      renderRow={({ category, isNested }) => (
        <CategoryRow
          category={category}
          indented={isNested}
          onPress={isEditor ? () => setEdited(category) : undefined}
        />
      )}
      errorLabel="No se pudieron cargar las categorías."
      emptyLabel="Todavía no hay categorías. Creá la primera con +."
      emptyIcon={ListOrdered}
    >
      {edited ? (
        <CategoryFormSheet
          key={edited === 'new' ? edited : edited.id}
          category={edited === 'new' ? undefined : edited}
          categories={categories}
          onClose={() => setEdited(null)}
        />
      ) : null}
      {sheet === 'order' ? (
        <ReorderSheet
          title="Ordenar categorías"
          hint="Este es el orden en que aparecen en el terminal."
          // The terminal has them side by side, with those of others among them.
          items={categories}
          labelOf={({ name, parentId }) => {
            // Names the parent, since the flat order loses the nesting: "Té" below "Bebidas" reads
            // "Bebidas › Té". Without a parent in the list, the name stands alone.
            const parent = categories.find(({ id }) => id === parentId);
            return parent ? `${parent.name} › ${name}` : name;
          }}
          onSave={saveOrder}
          onClose={() => setSheet(null)}
        />
      ) : null}
      {sheet === 'deleted' ? <DeletedCategoriesSheet onClose={() => setSheet(null)} /> : null}
    </ListPage>
  );
}
