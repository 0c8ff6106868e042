/*
 * Holds the designs that come with the app and looks them up by id. Each one joins a template and
 * a layout with a palette and display flags, and `definePreset` turns it into a preset. The order
 * of the list matters beyond the gallery: the first design on a template lends that template its
 * picture, here and for published designs. An id also serves as the key of the design's picture,
 * so a new design needs an entry in presetPreviewImages under the same id.
 */
import {
  definePreset,
  type StorefrontPreset,
} from '@/domain/online-store/storefront/storefrontPreset';

/**
 * Names the design that an unknown id falls back to. The fallback returns `classicNeutral` itself,
 * so a new value here renames that design but doesn't choose another.
 */
export const DEFAULT_PRESET_ID = 'classic-neutral';

/**
 * Shared by all the designs except `marketGrocery`, so a flag changed here changes in the other
 * twelve.
 */
const ALL_SHOWN = { showImages: true, showPrices: true, showDescriptions: true };

/**
 * The first design on 'classic', so its picture also stands for that template. It sets no
 * overrides and gives only the three main colours.
 */
export const classicNeutral = definePreset({
  id: DEFAULT_PRESET_ID,
  name: 'Clásico neutral',
  description: 'Menú simple centrado, filas por categoría. Liviano y neutral.',
  author: 'Kova',
  templateId: 'classic',
  layoutStyle: 'LIST',
  theme: { primaryColor: '#0f3460', secondaryColor: '#1f2937', accentColor: '#3b82f6' },
  display: ALL_SHOWN,
});

/**
 * Hides descriptions, which is why it spells out its own display flags. It comes before
 * `bakeryWarm` in the list and so stands for the 'market' template.
 */
export const marketGrocery = definePreset({
  id: 'market-grocery',
  name: 'Market (almacén)',
  description: 'Grilla con buscador y carrito rápido. Para catálogos grandes.',
  author: 'Kova',
  templateId: 'market',
  layoutStyle: 'GRID',
  theme: { primaryColor: '#16a34a', secondaryColor: '#0f172a', accentColor: '#f59e0b' },
  display: { showImages: true, showPrices: true, showDescriptions: false },
});

/**
 * Shares template and layout with `marketGrocery` and differs by its palette, its rounder corners
 * and its visible descriptions. As the second design on 'market' it appears among the designs but
 * not among the templates.
 */
export const bakeryWarm = definePreset({
  id: 'bakery-warm',
  name: 'Panadería cálida',
  description: 'Tonos ámbar y esquinas suaves. Cafeterías, panaderías, postres.',
  author: 'Comunidad',
  templateId: 'market',
  layoutStyle: 'GRID',
  theme: {
    primaryColor: '#b45309',
    secondaryColor: '#78350f',
    accentColor: '#f59e0b',
    overrides: { background: '#fffdf7', surface: '#fffbf0', radius: '20px' },
  },
  display: ALL_SHOWN,
});

/**
 * A dark look on the 'classic' template. The background is nearly black, so text, muted text and
 * borders are overridden along with it; changing the background alone to a light one would leave
 * pale text on it.
 */
export const nightBar = definePreset({
  id: 'night-bar',
  name: 'Bar nocturno',
  description: 'Tema oscuro elegante, filas por categoría. Bares y nocturno.',
  author: 'Comunidad',
  templateId: 'classic',
  layoutStyle: 'LIST',
  theme: {
    primaryColor: '#a78bfa',
    secondaryColor: '#1e1b4b',
    accentColor: '#f472b6',
    overrides: {
      background: '#0b0b12',
      surface: '#17171f',
      text: '#f4f4f5',
      muted: '#a1a1aa',
      border: '#27272a',
    },
  },
  display: ALL_SHOWN,
});

/**
 * The primary colour is a pale green, so `onPrimary` sets a very dark green for what is drawn on
 * it. The tests build their published designs from this one and expect them to show its picture.
 */
export const gardenFresh = definePreset({
  id: 'garden-fresh',
  name: 'Jardín',
  description:
    'Carta luminosa, categorías circulares y fotos protagonistas. Para restaurantes, cafeterías y cocinas saludables.',
  author: 'Kova',
  templateId: 'garden',
  layoutStyle: 'LIST',
  theme: {
    primaryColor: '#92D9A5',
    secondaryColor: '#272727',
    accentColor: '#2D714A',
    overrides: {
      background: '#FFFFFF',
      surface: '#FFFFFF',
      text: '#181C19',
      muted: '#505B53',
      border: '#B6D8BF',
      onPrimary: '#11271A',
      radius: '20px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * Primary and accent are the same wine red, so the accent doesn't stand out by hue. Like the
 * designs after it, this one names no author.
 */
export const bistroPaper = definePreset({
  id: 'bistro-paper',
  name: 'Bistró',
  description: 'Una carta editorial con índice lateral, jerarquía serif y precios alineados.',
  templateId: 'bistro',
  layoutStyle: 'LIST',
  theme: {
    primaryColor: '#713340',
    secondaryColor: '#302124',
    accentColor: '#713340',
    overrides: {
      background: '#FCF8EF',
      surface: '#FFFDF8',
      text: '#302124',
      muted: '#665650',
      border: '#DDD1BF',
      radius: '2px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * A dark design with a light orange as primary, hence the dark `onPrimary`. The surface is
 * slightly lighter than the background, which sets cards apart.
 */
export const brasaFire = definePreset({
  id: 'brasa-fire',
  name: 'Brasa',
  description: 'Portada fotográfica, titulares grandes y un mosaico de platos sobre carbón.',
  templateId: 'brasa',
  layoutStyle: 'MAGAZINE',
  theme: {
    primaryColor: '#FFB86C',
    secondaryColor: '#241911',
    accentColor: '#FFB86C',
    overrides: {
      background: '#151310',
      surface: '#241D17',
      text: '#FFF2E2',
      muted: '#D4BAA5',
      border: '#594132',
      onPrimary: '#25160C',
      radius: '4px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * Here the secondary colour is a light yellow, where most of the earlier designs have a dark one,
 * so code that draws on it can't assume light text.
 */
export const cantinaBoard = definePreset({
  id: 'cantina-board',
  name: 'Cantina',
  description: 'Pizarra de categorías, fichas compactas y precios visibles de un vistazo.',
  templateId: 'cantina',
  layoutStyle: 'GRID',
  theme: {
    primaryColor: '#07554A',
    secondaryColor: '#FFE177',
    accentColor: '#9C3524',
    overrides: {
      background: '#FFF6DC',
      surface: '#FFFDF1',
      text: '#202D27',
      muted: '#4F5742',
      border: '#8D8265',
      radius: '8px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * Also pairs a dark primary with a light secondary colour, on a cream background.
 */
export const atelierBakery = definePreset({
  id: 'atelier-bakery',
  name: 'Atelier',
  description:
    'Vitrina editorial, portada en dos columnas y fichas verticales. Para panaderías y cafeterías.',
  templateId: 'atelier',
  layoutStyle: 'MAGAZINE',
  theme: {
    primaryColor: '#543B2C',
    secondaryColor: '#E7D3AD',
    accentColor: '#815B3D',
    overrides: {
      background: '#FBF3E5',
      surface: '#FFF9EF',
      text: '#34291F',
      muted: '#6C5745',
      border: '#C8B596',
      radius: '16px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * The only design that sets a font, with system monospace fonts as fallbacks, and the only one
 * with a radius of 0px, which gives square corners.
 */
export const noriKitchen = definePreset({
  id: 'nori-kitchen',
  name: 'Nori',
  description: 'Cuadrícula de inspiración japonesa, titulares monoespaciados y acento bermellón.',
  templateId: 'nori',
  layoutStyle: 'GRID',
  theme: {
    primaryColor: '#B33428',
    secondaryColor: '#242621',
    accentColor: '#B33428',
    overrides: {
      background: '#F4F1E8',
      surface: '#FFFCF4',
      text: '#242621',
      muted: '#5D6055',
      border: '#B0ADA0',
      radius: '0px',
      fontFamily: 'Courier Prime, ui-monospace, monospace',
    },
  },
  display: ALL_SHOWN,
});

/**
 * Green leads and a brick red is kept for the accent; the secondary colour is a pale tint of
 * green.
 */
export const trattoriaOlive = definePreset({
  id: 'trattoria-olive',
  name: 'Trattoria',
  description:
    'Una carta italiana con marco rayado, verde oliva y títulos serif sobre papel crema.',
  templateId: 'trattoria',
  layoutStyle: 'LIST',
  theme: {
    primaryColor: '#435C39',
    secondaryColor: '#E6E9D8',
    accentColor: '#9E3C2D',
    overrides: {
      background: '#FAF6E9',
      surface: '#FFFCF2',
      text: '#293722',
      muted: '#5D634B',
      border: '#BAC1A2',
      radius: '24px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * Text and primary share one dark purple, so change both to keep them matched. The lime is the
 * secondary colour, not the accent.
 */
export const pulseElectric = definePreset({
  id: 'pulse-electric',
  name: 'Pulse',
  description:
    'Una cocina urbana con titulares grandes, acentos lima y tarjetas modulares sobre lavanda.',
  templateId: 'pulse',
  layoutStyle: 'GRID',
  theme: {
    primaryColor: '#302344',
    secondaryColor: '#DFFF7C',
    accentColor: '#5F467D',
    overrides: {
      background: '#F2EDF9',
      surface: '#FFFFFF',
      text: '#302344',
      muted: '#695B77',
      border: '#D2C7E0',
      radius: '28px',
    },
  },
  display: ALL_SHOWN,
});

/**
 * The third design with its own `onPrimary`, again because the primary is light, here a sand tone
 * on a dark green background.
 */
export const auraGlass = definePreset({
  id: 'aura-glass',
  name: 'Aura',
  description:
    'Una experiencia de alta cocina con portada inmersiva, navegación de vidrio y blur suave.',
  templateId: 'aura',
  layoutStyle: 'MAGAZINE',
  theme: {
    primaryColor: '#E1CDA2',
    secondaryColor: '#172523',
    accentColor: '#C4A96D',
    overrides: {
      background: '#101B19',
      surface: '#1D2D29',
      text: '#F8F1E3',
      muted: '#C7CFC4',
      border: '#657167',
      onPrimary: '#17231E',
      radius: '24px',
    },
  },
  display: ALL_SHOWN,
});

/** The designs that come with the app, in the order of the gallery. */
export const STOREFRONT_PRESETS: readonly StorefrontPreset[] = [
  classicNeutral,
  marketGrocery,
  bakeryWarm,
  nightBar,
  gardenFresh,
  bistroPaper,
  brasaFire,
  cantinaBoard,
  atelierBakery,
  noriKitchen,
  trattoriaOlive,
  pulseElectric,
  auraGlass,
];

/**
 * Searches the built-in designs only, so the gallery id of a published design, such as
 * 'community:v1', gives null.
 */
export const getPreset = (id: string): StorefrontPreset | null =>
  STOREFRONT_PRESETS.find((preset) => preset.id === id) ?? null;

/**
 * A missing id and one that matches no built-in design both give `classicNeutral`, so callers
 * never have to handle null.
 */
export const getPresetOrDefault = (id: string | null | undefined): StorefrontPreset =>
  getPreset(id ?? '') ?? classicNeutral;
