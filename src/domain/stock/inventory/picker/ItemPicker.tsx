import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { RowSeparator, SearchField, StateView, useAppColor } from '@/ui';
import { LoadMore } from '@/ui/list/LoadMore';
import { space } from '@/ui/tokens';
import { IngredientRow } from '../IngredientRow';
import { useInventoryPages } from '../inventoryQueries';
import { STOCK_ROW_INSET } from '../StockRowFace';
import type { InventoryItem } from '../types';

/** Finds one inventory item by its name. */
export function ItemPicker({ onPick }: { onPick: (item: InventoryItem) => void }) {
  const appColor = useAppColor();
  const [text, setText] = useState('');
  const search = text.trim();
  const pages = useInventoryPages(search);
  const items = pages.data?.items ?? [];
  return (
    <View style={{ gap: space.md }}>
      <SearchField
        aria-label="Buscar ingrediente"
        placeholder="Buscar ingrediente…"
        autoCapitalize="none"
        clearLabel="Limpiar búsqueda"
        focusColor={appColor}
        value={text}
        onChangeText={setText}
      />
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
