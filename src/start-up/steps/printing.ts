import { hydrateImmersive } from '@/shell/immersiveMode';
import { prepareBackgroundPrinting, preparePrinters } from '../services';

preparePrinters();
prepareBackgroundPrinting();
void hydrateImmersive();
