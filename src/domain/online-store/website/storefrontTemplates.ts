import type { STOREFRONT_TEMPLATE_IDS } from '../storefront/storefrontPreset';

type TemplateId = (typeof STOREFRONT_TEMPLATE_IDS)[number];

export type StorefrontTemplate = { id: TemplateId; label: string; description: string };

export const DEFAULT_TEMPLATE_ID: TemplateId = 'classic';

export const STOREFRONT_TEMPLATES: readonly StorefrontTemplate[] = [
  {
    id: 'classic',
    label: 'Clásica',
    description: 'Menú simple centrado — liviano y neutral. Ideal para cartas cortas.',
  },
  {
    id: 'market',
    label: 'Market',
    description:
      'Estilo tienda/almacén: buscador, chips de categoría y grilla de productos con carrito rápido.',
  },
  {
    id: 'garden',
    label: 'Jardín',
    description: 'Carta clara con categorías circulares, fotos protagonistas y detalle de plato.',
  },
  {
    id: 'bistro',
    label: 'Bistró',
    description: 'Carta editorial con índice y precios alineados.',
  },
  { id: 'brasa', label: 'Brasa', description: 'Portada fotográfica y mosaico de platos.' },
  {
    id: 'cantina',
    label: 'Cantina',
    description: 'Pizarra de categorías y fichas de pedido compactas.',
  },
  {
    id: 'atelier',
    label: 'Atelier',
    description: 'Una vitrina de panadería con portada editorial y fichas verticales.',
  },
  {
    id: 'nori',
    label: 'Nori',
    description: 'Carta de inspiración japonesa, tipografía monoespaciada y fotos cuadradas.',
  },
  {
    id: 'trattoria',
    label: 'Trattoria',
    description: 'Carta italiana con marco rayado, títulos serif y menú en columnas.',
  },
  {
    id: 'pulse',
    label: 'Pulse',
    description: 'Titulares de gran formato, acentos eléctricos y catálogo modular.',
  },
  {
    id: 'aura',
    label: 'Aura',
    description: 'Portada inmersiva, navegación de vidrio y superficies con blur.',
  },
];

/** A template that this app doesn't know yet is drawn as the default one. */
export const resolveTemplateId = (id: string | null | undefined): TemplateId =>
  STOREFRONT_TEMPLATES.find((template) => template.id === id)?.id ?? DEFAULT_TEMPLATE_ID;
