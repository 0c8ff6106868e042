import { SaleProblem } from '../SaleProblem';

/** An earlier charge was taken after all, and its lines have left the cart. The rest is another sale. */
export class RestInCart extends SaleProblem {}
