import Foundation
import StoreKit

/// Apple tells at the next start what it charged while the app was closed, such as once a parent had agreed. The plugin
/// finishes such a purchase before the app's pages listen, and up to iOS 17 nothing lists it afterwards: its receipt is kept
/// here, where the pages look for it.
actor ChargedPurchases {
    /// Begins as the keys of the pages' own values do.
    private static let key = "CapacitorStorage.appleReceipts"

    /// Has to begin before the web view is made, and with it the plugin.
    static func follow() {
        let purchases = ChargedPurchases()
        Task.detached {
            for await result in Transaction.unfinished { await purchases.keep(result) }
        }
        Task.detached {
            for await result in Transaction.updates { await purchases.keep(result) }
        }
    }

    /// By the token that the app has given to the purchase. None is finished here: the plugin does that.
    private func keep(_ result: VerificationResult<Transaction>) {
        guard case .verified(let transaction) = result, let token = transaction.appAccountToken else { return }
        guard let receipt = Bundle.main.appStoreReceiptURL.flatMap({ try? Data(contentsOf: $0) }) else { return }
        let kept = UserDefaults.standard.string(forKey: Self.key) ?? ""
        var receipts = (try? JSONDecoder().decode([String: String].self, from: Data(kept.utf8))) ?? [:]
        receipts[token.uuidString] = receipt.base64EncodedString()
        guard let json = try? JSONEncoder().encode(receipts) else { return }
        UserDefaults.standard.set(String(decoding: json, as: UTF8.self), forKey: Self.key)
    }
}
