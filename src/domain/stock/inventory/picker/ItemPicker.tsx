/*
 * Lets people search the inventory by name and hands the item they press to the caller. The typed
 * text is the only state held here: each change of it leads to another query, whose pages fill the
 * rows, while StateView covers loading, failure and an empty result.
 */
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { ListSearchField, RowSeparator, StateView } from '@/ui';
import { LoadMore } from '@/ui/list/LoadMore';
import { space } from '@/ui/tokens';
import { IngredientRow } from '../IngredientRow';
import { useInventoryPages } from '../inventoryQueries';
import { STOCK_ROW_INSET } from '../StockRowFace';
import type { InventoryItem } from '../types';

/** Finds one inventory item by its name. */
export function ItemPicker({ onPick }: { onPick: (item: InventoryItem) => void }) {
  const [text, setText] = useState('');
  // Spaces alone count as no search, so an empty result then says that there are no ingredients
  // yet, not that nothing was found.
  const search = text.trim();
  const pages = useInventoryPages(search);
  // Stays a list while no page has arrived, so the rows can be mapped at once.
  const items = pages.data?.items ?? [];
  return (
    <View style={{ gap: space.md }}>
      <ListSearchField label="Buscar ingrediente" text={text} onChange={setText} />
      <StateView
        loading={pages.isPending}
        error={pages.isLoadingError}
        errorLabel={NOT_LOADED}
        onRetry={() => void pages.refetch()}
        empty={items.length === 0}
        emptyLabel={search ? 'Sin resultados.' : 'Todavía no hay ingredientes.'}
      >
        <View>
          {items.map((item, index) => (
            <Fragment key={item.id}>
              {index > 0 ? <RowSeparator inset={STOCK_ROW_INSET} /> : null}
              <IngredientRow item={item} onPress={() => onPick(item)} />
            </Fragment>
          ))}
        </View>
        <LoadMore pages={pages} errorLabel={NOT_LOADED} />
      </StateView>
    </View>
  );
}

const NOT_LOADED = 'No se pudieron cargar los ingredientes.';
