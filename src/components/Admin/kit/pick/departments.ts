/*
 * Shares one department list among the fields that pick from it.
 */
import { departmentsService } from '@/services/departmentsService';
import { shareChoices } from './choices';

export const useDepartmentChoices = shareChoices(async () => (await departmentsService.findAll()).data);
