/*
 * Gives the orders domain the catalog's explanation of a shortage.
 */
import { explainShortage } from '@/domain/catalog/availability/explainShortage';
import { setShortageExplainer } from '@/domain/orders/shortage';

setShortageExplainer(explainShortage);
