import { vi } from 'vitest';

// Test files share a process, which has the libraries. The game's own code each of them loads anew: what another left
// in it is gone.
vi.resetModules();
vi.unstubAllGlobals();
vi.useRealTimers();
