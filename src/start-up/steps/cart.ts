import { followWorkplace } from '@/domain/sales/cart/followWorkplace';
import { followOtherWindows } from '@/domain/sales/checkout/begin/sellAlone';

followWorkplace();
followOtherWindows();
