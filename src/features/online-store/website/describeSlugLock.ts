import { firstPartySubdomainHost } from '@/domain/online-store/website/storeHost';
import type { WebsiteConfig } from '@/domain/online-store/website/types';

const HINT =
  'Sólo minúsculas, números y guiones (3 a 63 caracteres). Una vez que imprimas o grabes códigos QR con este nombre, no se puede cambiar sin reimprimirlos: queda grabado en cada código pegado.';

/** Whether printed QR codes hold the store's name, so that it has to stay. */
export function describeSlugLock(website: WebsiteConfig | null | undefined) {
  // Codes that were printed before there was a name don't hold any.
  if (!website?.slugLocked || !website.domainOrSubdomain)
    return { locked: false, count: 0, host: null, reason: '', hint: HINT };
  const { domainOrSubdomain, qrPointsDeployed: count = 0 } = website;
  const host = firstPartySubdomainHost(domainOrSubdomain);
  const points = count === 1 ? '1 punto QR desplegado' : `${count} puntos QR desplegados`;
  const name = host ?? domainOrSubdomain ?? '';
  return {
    locked: true,
    count,
    host,
    reason: `No se puede cambiar: hay ${points}. Los códigos impresos y los tags NFC del salón llevan grabado ${name}, y si cambiás el nombre ninguno vuelve a abrir. Para cambiarlo, dá de baja los puntos QR en la pantalla Puntos QR y volvé a generarlos e imprimirlos.`,
    hint: HINT,
  };
}
