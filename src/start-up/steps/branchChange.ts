import { onChangeBranch } from '@/core/session/changeBranch';
import { clearTableOnBranchChange } from '@/domain/cart/clearTableOnBranchChange';
import { forgetActiveTill } from '../services';

clearTableOnBranchChange();
onChangeBranch(forgetActiveTill);
