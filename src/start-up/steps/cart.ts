import { showCartOfBusiness } from '@/domain/sales/cart/showCartOfBusiness';
import { followOtherWindows } from '@/domain/sales/checkout/otherWindows';

showCartOfBusiness();
followOtherWindows();
