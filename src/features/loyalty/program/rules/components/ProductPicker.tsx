/*
 * Picks one product by searching for it and choosing from what was found. The chosen product is
 * also loaded by its id, so its name can be shown when the search doesn't return it.
 */
import { useState } from 'react';
import { useProduct, useProducts } from '@/domain/catalog/products/productQueries';
import { Select, TextField } from '@/ui';

type ProductPickerProps = {
  /** A product's id, empty for none. */
  value: string;
  onChange: (productId: string) => void;
};

/**
 * A product beyond this many results is reached by narrowing the search.
 */
const MOST = 50;

export function ProductPicker({ value, onChange }: ProductPickerProps) {
  const [search, setSearch] = useState('');
  const { data, isFetching } = useProducts({ search, limit: MOST, isActive: true });
  const { data: chosen } = useProduct(value);
  const found = data?.items ?? [];
  // The chosen one stays on show, whatever is searched for.
  const isListed = !chosen || found.some(({ id }) => id === chosen.id);
  // With A chosen and B and C found, the list is A, B, C. If B is chosen it isn't added again.
  const products = isListed ? found : [chosen, ...found];
  return (
    <>
      <TextField
        label="Producto"
        placeholder="Buscar producto…"
        autoCorrect={false}
        value={search}
        onChangeText={setSearch}
      />
      <Select
        placeholder={isFetching ? 'Buscando…' : 'Selecciona un producto'}
        allowClear
        options={products.map(({ id, name }) => ({ value: id, label: name }))}
        value={value || null}
        onChange={(id) => onChange(id ?? '')}
      />
    </>
  );
}
