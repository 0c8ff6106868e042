import { onChangeBranch } from '@/core/session/changeBranch';
import { clearTableOnBranchChange } from '@/domain/sales/cart/clearTableOnBranchChange';
import { useSessionStore } from '@/domain/till/sessionStore';

clearTableOnBranchChange();
onChangeBranch(() => useSessionStore.setState({ activeSession: null, lastClosedSession: null }));
