import { env } from '@/core/config/env';
import { setQrDevOrigin } from '@/domain/room/qr-points/qrPermalink';

if (setQrDevOrigin(env.storefrontOrigin)) {
  // biome-ignore lint/suspicious/noConsole: a code printed now is of no use outside this network.
  console.info(`[local] Los QR y NFC generados abren la web local: ${env.storefrontOrigin}`);
}
