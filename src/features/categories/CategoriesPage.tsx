import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import Plus from 'lucide-react-native/icons/plus';
import Trash2 from 'lucide-react-native/icons/trash-2';
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useReorderCategories } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import { NoHeaderActions } from '@/shell/header/NoHeaderActions';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, HeaderAction, RowSeparator, Screen, StateView } from '@/ui';
import { CategoryFormSheet } from './CategoryFormSheet';
import { categoryRows } from './categoryRows';
import { CategoryRow } from './components/CategoryRow';
import { DeletedCategoriesSheet } from './components/DeletedCategoriesSheet';
import { useCategoriesPageState } from './useCategoriesPageState';

export function CategoriesPage() {
  const { categories, ...list } = useCategoriesPageState();
  const { mutateAsync: saveOrder } = useReorderCategories();
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const [edited, setEdited] = useState<Category | 'new' | null>(null);
  const [sheet, setSheet] = useState<'order' | 'deleted' | null>(null);
  const rows = categoryRows(categories);
  const add = () => setEdited('new');
  return (
    <Screen
      header={
        <SubAppHeader
          title="Categorías"
          description={list.summary}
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
                <HeaderAction icon={Plus} label="Nueva categoría" primary onPress={add} />
              </>
            ) : (
              <NoHeaderActions />
            )
          }
        />
      }
      contentStyle={{ width: '100%', maxWidth: 760, alignSelf: 'center' }}
      onRefresh={list.refetch}
      refreshing={list.isRefreshing}
    >
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudieron cargar las categorías."
        onRetry={list.refetch}
        empty={rows.length === 0}
        emptyLabel="Todavía no hay categorías. Creá la primera con +."
        emptyIcon={ListOrdered}
        emptyAction={
          isEditor ? <Button title="Crear categoría" fullWidth={false} onPress={add} /> : null
        }
      >
        <View>
          {rows.map(({ category, isNested }, index) => (
            <Fragment key={category.id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <CategoryRow
                category={category}
                indented={isNested}
                onPress={isEditor ? () => setEdited(category) : undefined}
              />
            </Fragment>
          ))}
        </View>
      </StateView>
      {edited ? (
        <EditedCategory
          category={edited === 'new' ? undefined : edited}
          categories={categories}
          onClose={() => setEdited(null)}
        />
      ) : null}
      {sheet === 'order' ? (
        <ReorderSheet
          title="Ordenar categorías"
          hint="Este es el orden en que aparecen en el terminal."
          items={rows.filter(({ isNested }) => !isNested).map(({ category }) => category)}
          labelOf={({ name }) => name}
          onSave={saveOrder}
          onClose={() => setSheet(null)}
        />
      ) : null}
      {sheet === 'deleted' ? <DeletedCategoriesSheet onClose={() => setSheet(null)} /> : null}
    </Screen>
  );
}

type EditedCategoryProps = {
  category?: Category;
  categories: readonly Category[];
  onClose: () => void;
};

const EditedCategory = ({ category, categories, onClose }: EditedCategoryProps) => (
  <CategoryFormSheet
    key={category?.id ?? 'new'}
    category={category}
    parentOptions={categories
      .filter(({ id, parentId }) => !parentId && id !== category?.id)
      .map(({ id, name }) => ({ value: id, label: name }))}
    parentDisabled={
      category !== undefined &&
      !category.parentId &&
      categories.some(({ parentId }) => parentId === category.id)
    }
    onClose={onClose}
  />
);
