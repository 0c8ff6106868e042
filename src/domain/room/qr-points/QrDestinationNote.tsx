/*
 * Fetches the website's settings and turns them into a note with the host that customers will see.
 */
import { useCan } from '@/core/permissions/grants';
import { resolveQrDestination } from '@/domain/online-store/website/storeHost';
import { useWebsiteConfig } from '@/domain/online-store/website/websiteQueries';
import { Callout } from '@/ui';
import { qrDestinationExplainer } from './qrTexts';

/** Which address customers see when they scan a printed code. */
export function QrDestinationNote() {
  // The permission is passed to the query instead of guarding the hook, because hooks must run on
  // each render. Without data the note is left out.
  const { data: website } = useWebsiteConfig(useCan('WEBSITE_VIEW'));
  if (!website) return null;
  const { customDomain = null, sslProvisioned = false, domainOrSubdomain: slug } = website;
  const destination = resolveQrDestination({ customDomain, sslProvisioned, slug });
  return (
    <Callout
      title={`Tus clientes van a ver: ${destination.host}`}
      description={qrDestinationExplainer(destination)}
    />
  );
}
