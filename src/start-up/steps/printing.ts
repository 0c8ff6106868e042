import { preparePrinters } from '@/printing/preparePrinters';
import { hydrateImmersive } from '@/shell/immersiveMode';
import { prepareBackgroundPrinting } from '../services';

preparePrinters();
prepareBackgroundPrinting();
void hydrateImmersive();
