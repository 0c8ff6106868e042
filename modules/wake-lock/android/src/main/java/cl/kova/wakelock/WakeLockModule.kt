package cl.kova.wakelock

import android.content.Context
import android.os.PowerManager
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Keeps the processor at work while the screen is off. The system lets go when the app's process ends. */
class WakeLockModule : Module() {
  private var lock: PowerManager.WakeLock? = null

  override fun definition() = ModuleDefinition {
    Name("KovaWakeLock")

    Function("hold") {
      hold()
    }

    Function("release") {
      release()
    }

    // Code that starts anew takes a lock of its own.
    OnDestroy {
      release()
    }
  }

  @Synchronized
  private fun hold() {
    if (lock != null) return
    val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
    val power = context.getSystemService(Context.POWER_SERVICE) as PowerManager
    lock = power.newWakeLock(PowerManager.PARTIAL_WAKE_LOCK, "kova:print-station").apply { acquire() }
  }

  @Synchronized
  private fun release() {
    lock?.release()
    lock = null
  }
}
