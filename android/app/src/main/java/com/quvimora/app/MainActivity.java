package com.quvimora.app;

import android.content.Intent;
import android.os.Bundle;
import cn.jpush.android.api.JPushInterface;
import cn.jpush.android.data.JPushCollectControl;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        registerPlugin(Album.class);
        registerPlugin(SecretClipboard.class);
        registerPlugin(ServiceFinder.class);
        boolean isReopened = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        // Android hands over once more what first opened the app, such as a notification that was tapped long ago.
        if (isReopened || savedInstanceState != null) setIntent(new Intent(Intent.ACTION_MAIN));
        super.onCreate(savedInstanceState);
        keepPlaceFromJPush();
    }

    /** The permission that reading the Wi-Fi takes would tell JPush where the member is. */
    private void keepPlaceFromJPush() {
        JPushInterface.setGeofenceEnable(this, false);
        JPushCollectControl.Builder allowed = new JPushCollectControl.Builder();
        allowed.wifi(false);
        allowed.ssid(false);
        allowed.bssid(false);
        allowed.cell(false);
        JPushInterface.setCollectControl(this, allowed.build());
    }
}
