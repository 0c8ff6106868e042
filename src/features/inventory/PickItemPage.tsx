/*
 * Shows a searchable list of ingredients and hands the pressed one to its caller. The typed text
 * drives the query, the search box and the scroll reset, while the caller supplies the title and
 * what surrounds the list, such as a sheet passed as children.
 */
import { type ComponentProps, useState } from 'react';
import { IngredientRow } from '@/domain/stock/inventory/IngredientRow';
import { useInventoryPages } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { ListPage } from '@/shell/pages/ListPage';

type PickItemPageProps = Pick<
  ComponentProps<typeof ListPage>,
  'title' | 'description' | 'create' | 'intro' | 'children'
> & { onPick: (item: InventoryItem) => void };

/** Where work on one ingredient begins. */
export function PickItemPage({ onPick, ...page }: PickItemPageProps) {
  const [text, setText] = useState('');
  // The box keeps the text as typed; the query gets it trimmed, so " harina " asks for "harina".
  const query = useInventoryPages(text.trim());
  return (
    <ListPage
      {...page}
      query={query}
      rows={query.data?.items}
      renderRow={(item) => <IngredientRow item={item} onPress={() => onPick(item)} />}
      search={{
        label: 'Buscar ingrediente',
        text,
        onChange: setText,
        emptyLabel: 'Sin resultados.',
      }}
      scrollResetKey={text}
      errorLabel="No se pudieron cargar los ingredientes."
      emptyLabel="Todavía no hay ingredientes."
    />
  );
}
