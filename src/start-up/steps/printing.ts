import { preparePrinters } from '@/printing/preparePrinters';
import { hydrateImmersive } from '@/shell/immersiveMode';
import { prepareBackgroundPrinting } from '../background-printing/prepareBackgroundPrinting';

preparePrinters();
prepareBackgroundPrinting();
void hydrateImmersive();
