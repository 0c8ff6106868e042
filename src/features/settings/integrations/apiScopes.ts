type ApiScopeOption = {
  value: string;
  label: string;
  /** Also for keys that stand in the open, such as those of a storefront. Secret keys may have all. */
  publishable: boolean;
};

/** What a key of the business can be allowed to do. */
export const API_SCOPE_OPTIONS: readonly ApiScopeOption[] = [
  { value: 'products:read', label: 'Leer productos', publishable: true },
  {
    value: 'catalog:read',
    label: 'Leer catálogo (categorías, menús, modificadores)',
    publishable: true,
  },
  { value: 'branches:read', label: 'Leer sucursales', publishable: true },
  { value: 'orders:read', label: 'Leer pedidos', publishable: true },
  { value: 'payments:config:read', label: 'Leer config de pago (checkout)', publishable: true },
  {
    value: 'storefront:auth',
    label: 'Identidad del cliente (registro/login/perfil)',
    publishable: true,
  },
  { value: 'orders:create', label: 'Crear pedidos', publishable: false },
  { value: 'customers:read', label: 'Leer clientes (admin del tenant)', publishable: false },
  { value: 'customers:write', label: 'Modificar clientes (admin del tenant)', publishable: false },
  { value: 'payments:create', label: 'Cobrar pedidos', publishable: false },
  { value: 'webhooks:manage', label: 'Administrar webhooks salientes', publishable: false },
];
