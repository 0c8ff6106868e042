/*
 * Starts following the workplace and the other windows, on import.
 */
import { followOtherWindows } from '@/domain/sales/checkout/begin/sellAlone';
import { followWorkplace } from '@/domain/sales/checkout/followWorkplace';

followWorkplace();
followOtherWindows();
