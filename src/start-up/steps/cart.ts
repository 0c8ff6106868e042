import { showCartOfBusiness } from '@/domain/cart/showCartOfBusiness';

showCartOfBusiness();
