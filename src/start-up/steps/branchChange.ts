import { onChangeBranch } from '@/core/session/changeBranch';
import { useSessionStore } from '@/domain/till/sessionStore';

onChangeBranch(() => useSessionStore.setState({ activeSession: null, lastClosedSession: null }));
