/*
 * Gives the core the platform's way to open links and create random ids.
 */
import { setPlatformCapabilities } from '@/core/device/platformCapabilities';
import { randomIds } from '@/platform/randomId';
import { openExternalLink } from '@/ui';

setPlatformCapabilities({
  openExternalUrl: (url) => openExternalLink(url),
  randomId: randomIds.create,
});
