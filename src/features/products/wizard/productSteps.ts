/** The sections of the product form: all in turn for a new product, one of them when it is edited. */
export const PRODUCT_STEPS = [
  { id: 'basics', label: 'Nombre y foto', editTitle: 'Nombre y descripción' },
  { id: 'pricing', label: 'Tipo y precio', editTitle: 'Tipo y precio' },
  { id: 'availability', label: 'Publicación', editTitle: 'Impuestos y reglas' },
] as const;
