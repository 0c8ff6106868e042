import { env } from '@/core/config/env';
import { setQrDevOrigin } from '../services';

setQrDevOrigin(env.storefrontOrigin);
