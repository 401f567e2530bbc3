/** Whether this browser can record a voice; it never can on a page without https. */
export const canRecord = () => 'mediaDevices' in navigator && 'MediaRecorder' in globalThis

/** Sound that every phone plays: iPhones before iOS 17.4 are silent otherwise. Plain "audio/mp4" may hold any kind. */
const AAC = 'audio/mp4;codecs=mp4a.40.2'

/**
 * Records from the microphone until `stop`, which gives the recording. Rejects when the visitor or the browser keeps
 * the microphone to itself.
 */
export async function startRecording(): Promise<{ stop: () => Promise<File> }> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(stream, MediaRecorder.isTypeSupported(AAC) ? { mimeType: AAC } : {})
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  const stopped = new Promise<File>((resolve) => {
    recorder.onstop = () => {
      for (const track of stream.getTracks()) track.stop()
      // The file's type leaves the codec out, because some servers take it for a part of the type. Firefox tells it by the parts alone.
      const type = (recorder.mimeType || parts[0]!.type).split(';')[0]!
      resolve(new File(parts, `voice.${type.split('/')[1]}`, { type }))
    }
  })
  recorder.start()
  return {
    stop() {
      if (recorder.state !== 'inactive') recorder.stop()
      return stopped
    },
  }
}
