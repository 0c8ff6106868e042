/** The same above the form and while there is none. */
export const SETTINGS_HEADER = {
  title: 'Configuración de reservas',
  description: 'Disponibilidad y depósitos por sucursal',
  create: false,
} as const;
