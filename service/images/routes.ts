/*
 * Accepts pictures, keeps them in memory and serves them again, and answers requests for drawings
 * that are made on the spot. An upload passes through the multipart parser, the schema and bytesOf
 * before its bytes are measured and stored under a name, which the answer returns as a URL. Paths
 * with one segment lead to uploads, and paths with two lead to drawings.
 */
import { Blob } from 'node:buffer'
import { Anything, fields, type Routes, Text } from '@quorvex/service/http'
import { Refusal } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import { drawPicture } from './drawings'
import { type PictureType, readPictureInfo } from './pictures'
import { uploadUrl } from './urls'

export { teamColors } from './colors'
export { assertOwnPicture, crestUrl, leagueLogoUrl, portraitUrl } from './urls'

type Picture = { type: PictureType; bytes: Buffer }

const UPLOAD = fields({ public_id: Text(300), file: Anything })

/** Enough for a photo from a phone in base64, which is a third larger than the file. */
const MAX_UPLOAD_BYTES = 20 * 1024 * 1024

/**
 * Plays the image host: stores and serves uploaded pictures, and draws crests, portraits and league
 * logos. Register it under "/images".
 */
export const imagesRoutes = () => async (app: Routes) => {
  // Lives only as long as this registration of the routes, so uploads are gone after a restart.
  const pictures = new Map<string, Picture>()

  // Runs before the schema check, so UPLOAD is applied to what formFields returns. 20 MiB of
  // base64 hold a file of about 15 MiB.
  app.addContentTypeParser(
    'multipart/form-data',
    { parseAs: 'buffer', bodyLimit: MAX_UPLOAD_BYTES },
    async (request: FastifyRequest, body: Buffer) =>
      formFields(body, request.headers['content-type']),
  )

  app.post('/v1_1/:account/image/upload', { schema: { body: UPLOAD } }, async request => {
    const { file, public_id } = request.body
    const bytes = await bytesOf(file)
    // The bytes decide the type, not what the client declares. GIF bytes sent as data:image/png
    // are stored as .gif and served as image/gif.
    const measured = readPictureInfo(bytes)
    if (!measured) throw new Refusal(400, 'That file is not a picture.')
    const name = `${public_id}.${measured.type}`
    pictures.set(name, { type: measured.type, bytes })
    return {
      public_id,
      width: measured.width,
      height: measured.height,
      bytes: bytes.length,
      format: measured.type,
      secure_url: uploadUrl(name),
    }
  })

  app.get('/:name', { schema: { params: fields({ name: Text() }) } }, async (request, reply) => {
    const picture = pictures.get(request.params.name)
    if (!picture) throw new Refusal(404, 'There is no such picture.')
    return reply
      .type(`image/${picture.type}`)
      .header('cache-control', 'public, max-age=31536000, immutable')
      .send(picture.bytes)
  })

  app.get(
    '/:kind/:file',
    { schema: { params: fields({ kind: Text(), file: Text() }) } },
    async (request, reply) => {
      const svg = drawPicture(request.params.kind, request.params.file)
      if (!svg) throw new Refusal(404, 'There is no such picture.')
      return reply.type('image/svg+xml').header('cache-control', 'public, max-age=86400').send(svg)
    },
  )
}

async function formFields(body: Buffer, type = '') {
  const upload = new Response(new Uint8Array(body), { headers: { 'content-type': type } })
  const form = await upload.formData().catch(() => {
    throw new Refusal(400, 'That upload could not be read.')
  })
  // Takes the first value of a repeated field and undefined for an absent one, which the schema
  // then sees. Other fields are dropped.
  return { file: form.getAll('file')[0], public_id: form.getAll('public_id')[0] }
}

/** The app sends the picture as a data URL. Other clients send the file itself. */
async function bytesOf(file: unknown): Promise<Buffer> {
  if (file instanceof Blob) return Buffer.from(await file.arrayBuffer())
  // The s flag lets the data run over several lines, and decoding skips the line breaks.
  const data = /^data:image\/[\w.+-]+;base64,(.+)$/s.exec(String(file))?.[1]
  if (!data) throw new Refusal(400, 'A picture is expected in "file".')
  return Buffer.from(data, 'base64')
}
