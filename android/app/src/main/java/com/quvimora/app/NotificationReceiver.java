package com.quvimora.app;

import android.content.Context;
import android.content.Intent;
import android.net.Uri;
import cn.jpush.android.api.NotificationMessage;
import com.capacitor.jpush.JLogger;
import com.capacitor.jpush.PushMessageReceiver;

/**
 * The plugin's receiver tells of a tapped notification only while the app runs, and brings no app to the front. This
 * one opens the app with an address that holds the notification's extras, which the app receives in either case.
 */
public class NotificationReceiver extends PushMessageReceiver {

    static {
        // The plugin's receiver writes whole notifications into the phone's log, also in a release.
        JLogger.setLoggerEnable(false);
    }

    @Override
    public void onNotifyMessageOpened(Context context, NotificationMessage message) {
        Uri address = Uri.parse("notification:" + Uri.encode(message.notificationExtras));
        Intent open = new Intent(Intent.ACTION_VIEW, address, context, MainActivity.class);
        context.startActivity(open.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK));
    }
}
