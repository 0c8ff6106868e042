/*
 * Tells the orders domain where to look up unfinished dishes.
 */
import { unfinishedOnScreens } from '@/domain/kitchen/screens/unfinishedOnScreens';
import { setUnfinishedDishes } from '@/domain/orders/unfinishedDishes';

setUnfinishedDishes(unfinishedOnScreens);
