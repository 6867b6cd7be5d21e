import WebKit
import Capacitor

/// Foreign pages stand in frames of the app's pages, and the bridge would run their calls of the phone's functions like
/// the app's own. Here it hears of the main frame alone.
class BridgeViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        let receiver = (bridge as! CapacitorBridge).webViewDelegationHandler
        receiver.contentController.removeScriptMessageHandler(forName: "bridge")
        receiver.contentController.add(MainFrameMessages(for: receiver), name: "bridge")
    }
}

private class MainFrameMessages: NSObject, WKScriptMessageHandler {
    private let receiver: WKScriptMessageHandler

    init(for receiver: WKScriptMessageHandler) {
        self.receiver = receiver
    }

    func userContentController(_ userContentController: WKUserContentController, didReceive message: WKScriptMessage) {
        guard message.frameInfo.isMainFrame else { return }
        receiver.userContentController(userContentController, didReceive: message)
    }
}
