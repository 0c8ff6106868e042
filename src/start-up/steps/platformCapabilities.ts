import { setPlatformCapabilities } from '@/domain/sales/offline-ids/platformCapabilities';
import { randomIds } from '@/platform/randomId';
import { openExternalLink } from '@/ui';

setPlatformCapabilities({
  openExternalUrl: (url) => openExternalLink(url),
  randomId: randomIds.create,
});
