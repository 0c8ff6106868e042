/*
 * Previews the address of a branch page while its slug is being typed, or gives an example when
 * there is none.
 */
import { FIRST_PARTY_DOMAINS } from '@/core/config/env';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useWebsiteConfig } from '@/domain/online-store/website/websiteQueries';
import { Text } from '@/ui';

/** Where customers will find the page of a branch. */
export function PublicAddressNote({ slug }: { slug: string }) {
  const maySeeWebsite = useCan(PERMISSIONS.WEBSITE_VIEW);
  const { data: website } = useWebsiteConfig(maySeeWebsite);
  // The || also catches a domain that is blank after trimming, where ?? would leave an empty host
  // before the dot.
  const host = `${website?.domainOrSubdomain?.trim() || 'tu-negocio'}.${FIRST_PARTY_DOMAINS[0]}`;
  // For display only: " Centro " is shown as "centro", and the field keeps what was typed.
  const name = slug.trim().toLowerCase();
  return (
    <Text variant="caption" tone="muted" aria-live="polite">
      {name
        ? `Va a quedar en ${host}/${name}`
        : `Sin dirección no hay página. Por ejemplo: ${host}/centro`}
    </Text>
  );
}
