package com.quvimora.app;

import android.content.ClipData;
import android.content.ClipDescription;
import android.content.ClipboardManager;
import android.os.PersistableBundle;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Copies passwords. Since Android 13 the system shows on the screen what was copied, unless it is marked as secret. */
@CapacitorPlugin
public class SecretClipboard extends Plugin {

    @PluginMethod
    public void write(PluginCall call) {
        PersistableBundle extras = new PersistableBundle();
        extras.putBoolean(ClipDescription.EXTRA_IS_SENSITIVE, true);
        ClipData clip = ClipData.newPlainText("", call.getString("string"));
        clip.getDescription().setExtras(extras);
        getContext().getSystemService(ClipboardManager.class).setPrimaryClip(clip);
        call.resolve();
    }
}
