/*
 * Gathers the name, logo and shop address that a gift card shows out of three separate reads. A
 * detail that is missing falls back by itself and leaves the others as they are.
 */
import { env } from '@/core/config/env';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { usePublicName } from '@/domain/branches/usePublicName';
import { useWebsiteConfig } from '@/domain/online-store/website/websiteQueries';

/** What a gift card shows of the business. Whatever can't be read is left out. */
export function useGiftCardBrand() {
  const { name, isLoading } = usePublicName();
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const website = useWebsiteConfig(useCan(PERMISSIONS.WEBSITE_VIEW));
  const subdomain = website.data?.domainOrSubdomain;
  // The settings don't count as loading: until they are there the logo is null, and it may join a
  // card already shown.
  return {
    businessName: name || 'Kova POS',
    logoUrl: (settings?.ticketShowLogo && settings.menuLogoUrl) || null,
    storeUrl: subdomain ? `${env.storefrontOrigin}/commerce/${subdomain}` : null,
    isLoading: isLoading || website.isLoading,
  };
}
