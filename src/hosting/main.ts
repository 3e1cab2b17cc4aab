/*
 * Prepares the page first, then starts the application; if the start fails, help is offered.
 */
import { offerHelp } from '@/app/failures';
import { startApplication } from './firstLoads';
import { preparePage } from './page';

preparePage();
startApplication().catch(offerHelp);
