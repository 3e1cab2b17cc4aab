/*
 * Uploads the chosen images, each in a request of its own, and keeps one list entry per file,
 * which also goes to the image service as the progress object. An entry joins the list before its
 * request starts, gets its outcome when that ends, and stays listed after its bar is hidden.
 */
import { reactive, ref } from 'vue';
import type { Ref } from 'vue';
import { cdnImageService } from '@/services/cdnImageService';
import type { UploadedImage } from '@/services/cdnImageService';

/** One line of the upload list. */
export interface UploadEntry {
  name: string;
  /** From 0 to 100. */
  progress: number;
  showBar: boolean;
  /** Absent until the upload has ended. */
  success?: boolean;
}

export interface ImageUploads {
  readonly files: Ref<UploadEntry[]>;
  /** Sends the files side by side. */
  upload: (chosen: readonly File[]) => void;
}

const barStays = 2000;

export function useImageUploads(onUploaded: (image: UploadedImage, file: File) => void): ImageUploads {
  const files = ref<UploadEntry[]>([]);

  async function send(file: File): Promise<void> {
    // Made reactive before it is pushed, so that later writes through this variable, to success
    // and showBar, reach the view.
    const entry = reactive<UploadEntry>({ name: file.name, progress: 0, showBar: true });
    files.value.push(entry);
    const formData = new FormData();
    formData.append('imageFiles', file);
    try {
      const [image] = await cdnImageService.uploadImages({ formData, progress: entry });
      entry.success = image !== undefined;
      if (image) onUploaded(image, file);
    } catch {
      entry.success = false;
    }
    setTimeout(() => (entry.showBar = false), barStays);
  }
  return { files, upload: (chosen) => chosen.forEach((file) => void send(file)) };
}
