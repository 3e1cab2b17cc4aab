import { reportUnhandledRejections } from './app/failures';

// Reading the configuration may fail already, so the reporter stands before it is loaded.
reportUnhandledRejections();
void import('./app/start').then(({ start }) => start());
