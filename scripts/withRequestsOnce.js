/**
 * An Expo config plugin that stops Android's HTTP client from resending requests with a body. By default, the
 * client sends a request again if a reused connection turns out to be broken, so one press could place two
 * orders. Now the app gets a network error instead, and checks whether the service has processed the request.
 */
const { mkdirSync, readFileSync, writeFileSync } = require('node:fs')
const { dirname, join } = require('node:path')
const { withDangerousMod, withMainApplication } = require('expo/config-plugins')

const REACT_NATIVE_START = 'loadReactNative(this)'

/** Creates the HTTP client of Expo's `fetch`, with which the app sends its requests. */
const EXPO_FETCH = 'android/src/main/java/expo/modules/fetch/ExpoFetchModule.kt'
/** The only way to create a client with the factory that `httpClientCode` sets. */
const CLIENT_CREATION = 'OkHttpClientProvider.createClient('

module.exports = config => {
  const withClient = withDangerousMod(config, [
    'android',
    build => {
      const expo = dirname(require.resolve('expo/package.json'))
      if (!readFileSync(join(expo, EXPO_FETCH), 'utf8').includes(CLIENT_CREATION))
        throw new Error(
          'Expo’s fetch has another HTTP client now. Android could send an order twice',
        )
      const name = build.android.package
      const folder = `app/src/main/java/${name.replaceAll('.', '/')}`
      const path = join(build.modRequest.platformProjectRoot, folder)
      mkdirSync(path, { recursive: true })
      writeFileSync(join(path, 'RequestsOnce.kt'), httpClientCode(name))
      return build
    },
  ])
  return withMainApplication(withClient, build => {
    const { contents } = build.modResults
    if (!contents.includes(REACT_NATIVE_START))
      throw new Error(`MainApplication no longer calls ${REACT_NATIVE_START}`)
    if (!contents.includes('sendRequestsOnce')) {
      build.modResults.contents = contents.replace(
        REACT_NATIVE_START,
        `sendRequestsOnce()\n    ${REACT_NATIVE_START}`,
      )
    }
    return build
  })
}

const httpClientCode = name => `package ${name}

import com.facebook.react.modules.network.OkHttpClientFactory
import com.facebook.react.modules.network.OkHttpClientProvider
import okhttp3.OkHttpClient
import okhttp3.RequestBody
import okio.BufferedSink

fun sendRequestsOnce() {
  OkHttpClientProvider.setOkHttpClientFactory(
    object : OkHttpClientFactory {
      override fun createNewNetworkModuleClient(): OkHttpClient =
        // No cache, because it would store the player's data on the phone, unencrypted.
        OkHttpClientProvider.createClientBuilder()
          .addInterceptor { chain ->
            val request = chain.request()
            val body = request.body ?: return@addInterceptor chain.proceed(request)
            chain.proceed(request.newBuilder().method(request.method, OnceBody(body)).build())
          }
          .build()
    }
  )
}

private class OnceBody(private val body: RequestBody) : RequestBody() {
  override fun contentType() = body.contentType()

  override fun contentLength() = body.contentLength()

  override fun isOneShot() = true

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
}
`
