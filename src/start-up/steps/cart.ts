import { showCartOfBusiness } from '@/domain/sales/cart/showCartOfBusiness';

showCartOfBusiness();
