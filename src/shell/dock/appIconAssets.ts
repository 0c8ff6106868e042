/*
 * Holds the bundled pictures for the dock's app button, by app id.
 */
import type { ImageSourcePropType } from 'react-native';

/**
 * The paths are literals because Metro resolves each require while it bundles. An id without an
 * entry gives undefined, which anchorItem turns into null.
 */
export const APP_ICON_ASSETS: Readonly<Record<string, ImageSourcePropType>> = {
  home: require('../../../assets/app-icons/home.webp'),
  rurezo: require('../../../assets/app-icons/rurezo.webp'),
  catalogo: require('../../../assets/app-icons/catalogo.webp'),
  kds: require('../../../assets/app-icons/kds.webp'),
  reportes: require('../../../assets/app-icons/reportes.webp'),
  inventario: require('../../../assets/app-icons/inventario.webp'),
  reservas: require('../../../assets/app-icons/reservas.webp'),
  online: require('../../../assets/app-icons/online.webp'),
  fidelizacion: require('../../../assets/app-icons/fidelizacion.webp'),
  equipo: require('../../../assets/app-icons/equipo.webp'),
  configuracion: require('../../../assets/app-icons/configuracion.webp'),
};
