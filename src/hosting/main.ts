import { preparePage } from './page';

preparePage();
