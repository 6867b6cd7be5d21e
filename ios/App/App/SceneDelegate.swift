import UIKit
import Capacitor

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = BridgeViewController()
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
        if let notification = connectionOptions.notificationResponse?.notification {
            handOver(extras: notification.request.content.userInfo)
        }
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
        // WeChat's plugin reads its answers here.
        NotificationCenter.default.post(name: Notification.Name("capacitorContinueUserActivity"), object: [
            "userActivity": userActivity
        ])
    }

    /// The plugin tells of a tapped notification only while the app runs. One that starts it reaches the app as an
    /// address that holds the notification's extras, once there is somebody to receive it.
    private func handOver(extras: [AnyHashable: Any]) {
        guard JSONSerialization.isValidJSONObject(extras),
              let json = try? JSONSerialization.data(withJSONObject: extras),
              let text = String(data: json, encoding: .utf8)?.addingPercentEncoding(withAllowedCharacters: .alphanumerics),
              let address = URL(string: "notification:" + text) else { return }

        var observer: NSObjectProtocol?
        observer = NotificationCenter.default.addObserver(forName: .capacitorViewDidAppear, object: nil, queue: .main) { _ in
            if let observer { NotificationCenter.default.removeObserver(observer) }
            NotificationCenter.default.post(name: .capacitorOpenURL, object: ["url": address])
        }
    }
}
