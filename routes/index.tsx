import { APIOverrides } from '@quorvex/api'
import { API_ENV } from '@quorvex/settings'
import { useEffect, useState } from 'react'
import { Text, View } from 'react-native'

export default function FirstPage() {
  const [text, setText] = useState('Starting')
  useEffect(() => {
    APIOverrides.start(API_ENV).then(
      start => setText(`Session ${start.session_id}`),
      () => setText('No session'),
    )
  }, [])
  return (
    <View>
      <Text>{text}</Text>
    </View>
  )
}
