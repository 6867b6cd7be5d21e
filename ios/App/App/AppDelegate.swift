import UIKit
import Capacitor

@UIApplicationMain
class AppDelegate: UIResponder, UIApplicationDelegate {

    var window: UIWindow?

    func application(_ application: UIApplication, didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]?) -> Bool {
        ChargedPurchases.follow()
        restrainJPush()
        return true
    }

    /// The library of JPush belongs to the plugin: the app knows it by name alone.
    private func restrainJPush() {
        guard let service = NSClassFromString("JPUSHService") as? NSObject.Type,
              let control = NSClassFromString("JPushCollectControl") as? NSObject.Type else { return }
        // Otherwise the log of a release tells what it does too. Warnings and errors remain.
        _ = service.perform(NSSelectorFromString("setLogOFF"))
        // The permission that reading the Wi-Fi takes would tell it where the member is.
        let allowed = control.init()
        for source in ["gps", "ssid", "bssid", "cell"] {
            allowed.setValue(false, forKey: source)
        }
        _ = service.perform(NSSelectorFromString("setCollectControl:"), with: allowed)
    }

    func application(_ application: UIApplication,
                     configurationForConnecting connectingSceneSession: UISceneSession,
                     options: UIScene.ConnectionOptions) -> UISceneConfiguration {
        let config = UISceneConfiguration(name: "Default Configuration",
                                          sessionRole: connectingSceneSession.role)
        config.delegateClass = SceneDelegate.self
        return config
    }

    // The phone's address for notifications, which the JPush plugin waits for.

    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
}
