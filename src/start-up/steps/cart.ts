import { showCartOfBusiness } from '@/domain/sales/cart/showCartOfBusiness';
import { followOtherWindows } from '@/domain/sales/checkout/begin/sellAlone';

showCartOfBusiness();
followOtherWindows();
