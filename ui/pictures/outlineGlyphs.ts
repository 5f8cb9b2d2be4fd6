import ArrowDown from 'lucide-react-native/icons/arrow-down'
import ArrowDownRight from 'lucide-react-native/icons/arrow-down-right'
import ArrowRight from 'lucide-react-native/icons/arrow-right'
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right'
import Bell from 'lucide-react-native/icons/bell'
import Briefcase from 'lucide-react-native/icons/briefcase'
import Calendar from 'lucide-react-native/icons/calendar'
import ChartColumn from 'lucide-react-native/icons/chart-column'
import Check from 'lucide-react-native/icons/check'
import ChevronDown from 'lucide-react-native/icons/chevron-down'
import ChevronLeft from 'lucide-react-native/icons/chevron-left'
import ChevronRight from 'lucide-react-native/icons/chevron-right'
import ChevronUp from 'lucide-react-native/icons/chevron-up'
import CircleAlert from 'lucide-react-native/icons/circle-alert'
import CircleCheck from 'lucide-react-native/icons/circle-check'
import ClipboardList from 'lucide-react-native/icons/clipboard-list'
import Clock from 'lucide-react-native/icons/clock'
import Compass from 'lucide-react-native/icons/compass'
import Copy from 'lucide-react-native/icons/copy'
import Crown from 'lucide-react-native/icons/crown'
import ExternalLink from 'lucide-react-native/icons/external-link'
import Eye from 'lucide-react-native/icons/eye'
import Funnel from 'lucide-react-native/icons/funnel'
import HandCoins from 'lucide-react-native/icons/hand-coins'
import IdCard from 'lucide-react-native/icons/id-card'
import Info from 'lucide-react-native/icons/info'
import LayoutGrid from 'lucide-react-native/icons/layout-grid'
import Lock from 'lucide-react-native/icons/lock'
import LogOut from 'lucide-react-native/icons/log-out'
import Mail from 'lucide-react-native/icons/mail'
import Megaphone from 'lucide-react-native/icons/megaphone'
import MessageCircle from 'lucide-react-native/icons/message-circle'
import Minus from 'lucide-react-native/icons/minus'
import Moon from 'lucide-react-native/icons/moon'
import Pencil from 'lucide-react-native/icons/pencil'
import Percent from 'lucide-react-native/icons/percent'
import Plus from 'lucide-react-native/icons/plus'
import RefreshCw from 'lucide-react-native/icons/refresh-cw'
import Search from 'lucide-react-native/icons/search'
import Settings from 'lucide-react-native/icons/settings'
import Share from 'lucide-react-native/icons/share'
import Sun from 'lucide-react-native/icons/sun'
import Ticket from 'lucide-react-native/icons/ticket'
import Trash2 from 'lucide-react-native/icons/trash-2'
import TrendingUp from 'lucide-react-native/icons/trending-up'
import TriangleAlert from 'lucide-react-native/icons/triangle-alert'
import Trophy from 'lucide-react-native/icons/trophy'
import User from 'lucide-react-native/icons/user'
import Users from 'lucide-react-native/icons/users'
import Wallet from 'lucide-react-native/icons/wallet'
import X from 'lucide-react-native/icons/x'
import Zap from 'lucide-react-native/icons/zap'

/**
 * The outline icons, by the app's own names. Each has its own import, so that the bundle doesn't contain the
 * whole library.
 */
export const outlineGlyphs = {
  'arrow-down-right': ArrowDownRight,
  'arrow-down': ArrowDown,
  'arrow-right': ArrowRight,
  'arrow-up-right': ArrowUpRight,
  bell: Bell,
  briefcase: Briefcase,
  calendar: Calendar,
  'chart-column': ChartColumn,
  check: Check,
  'chevron-down': ChevronDown,
  'chevron-left': ChevronLeft,
  'chevron-right': ChevronRight,
  'chevron-up': ChevronUp,
  'circle-alert': CircleAlert,
  'circle-check': CircleCheck,
  'clipboard-list': ClipboardList,
  clock: Clock,
  compass: Compass,
  copy: Copy,
  crown: Crown,
  'external-link': ExternalLink,
  eye: Eye,
  filter: Funnel,
  'hand-coins': HandCoins,
  'id-card': IdCard,
  info: Info,
  'layout-grid': LayoutGrid,
  lock: Lock,
  'log-out': LogOut,
  mail: Mail,
  megaphone: Megaphone,
  'message-circle': MessageCircle,
  minus: Minus,
  moon: Moon,
  pencil: Pencil,
  percent: Percent,
  plus: Plus,
  refresh: RefreshCw,
  search: Search,
  settings: Settings,
  share: Share,
  sun: Sun,
  ticket: Ticket,
  trash: Trash2,
  'trending-up': TrendingUp,
  'triangle-alert': TriangleAlert,
  trophy: Trophy,
  user: User,
  users: Users,
  wallet: Wallet,
  x: X,
  zap: Zap,
} as const
