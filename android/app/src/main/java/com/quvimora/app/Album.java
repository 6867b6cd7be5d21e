package com.quvimora.app;

import android.Manifest;
import android.content.ContentResolver;
import android.content.ContentValues;
import android.media.MediaScannerConnection;
import android.net.Uri;
import android.os.Build;
import android.os.Environment;
import android.provider.MediaStore;
import android.webkit.MimeTypeMap;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import java.io.File;
import java.io.FileInputStream;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.util.Collections;
import java.util.Locale;
import java.util.Map;

/** Adds copies of the app's pictures and videos to the phone's own, where they stay when the app is deleted. */
@CapacitorPlugin(permissions = { @Permission(alias = "album", strings = { Manifest.permission.WRITE_EXTERNAL_STORAGE }) })
public class Album extends Plugin {

    private static final String FOLDER = "Quvimora";

    /** Since Android 10 every app may add files of its own. */
    private static final boolean IS_OPEN = Build.VERSION.SDK_INT >= Build.VERSION_CODES.Q;

    @Override
    public Map<String, PermissionState> getPermissionStates() {
        return IS_OPEN ? Collections.singletonMap("album", PermissionState.GRANTED) : super.getPermissionStates();
    }

    /** `kind` is "video" or "image". */
    @PluginMethod
    public void save(PluginCall call) {
        File file = new File(Uri.parse(call.getString("path")).getPath());
        String name = System.currentTimeMillis() + "." + extensionOf(file, call.getString("kind"));
        // A long video would keep all other calls of the pages waiting.
        new Thread(() -> {
            try {
                if (IS_OPEN) insert(file, name);
                else copyToFolder(file, name);
                call.resolve();
            } catch (IOException | RuntimeException error) {
                call.reject(error.toString(), error);
            }
        }).start();
    }

    /** A name that does not tell what the file is stands for what phones make themselves. */
    private String extensionOf(File file, String kind) {
        String name = file.getName();
        String extension = name.substring(name.lastIndexOf('.') + 1).toLowerCase(Locale.ROOT);
        String type = typeOf(extension);
        if (type != null && type.startsWith(kind + "/")) return extension;
        return kind.equals("video") ? "mp4" : "jpg";
    }

    private String typeOf(String extension) {
        return MimeTypeMap.getSingleton().getMimeTypeFromExtension(extension);
    }

    private void insert(File file, String name) throws IOException {
        String type = typeOf(name.substring(name.lastIndexOf('.') + 1));
        Uri album = type.startsWith("video/")
            ? MediaStore.Video.Media.getContentUri(MediaStore.VOLUME_EXTERNAL_PRIMARY)
            : MediaStore.Images.Media.getContentUri(MediaStore.VOLUME_EXTERNAL_PRIMARY);
        ContentValues values = new ContentValues();
        values.put(MediaStore.MediaColumns.DISPLAY_NAME, name);
        values.put(MediaStore.MediaColumns.MIME_TYPE, type);
        values.put(MediaStore.MediaColumns.RELATIVE_PATH, Environment.DIRECTORY_DCIM + "/" + FOLDER);
        values.put(MediaStore.MediaColumns.IS_PENDING, 1);
        ContentResolver resolver = getContext().getContentResolver();
        Uri entry = resolver.insert(album, values);
        if (entry == null) throw new IOException("The album takes nothing");
        try (OutputStream copy = resolver.openOutputStream(entry)) {
            write(file, copy);
        } catch (IOException | RuntimeException error) {
            resolver.delete(entry, null, null);
            throw error;
        }
        // Until then no other app sees it.
        ContentValues complete = new ContentValues();
        complete.put(MediaStore.MediaColumns.IS_PENDING, 0);
        resolver.update(entry, complete, null, null);
    }

    private void copyToFolder(File file, String name) throws IOException {
        File folder = new File(Environment.getExternalStoragePublicDirectory(Environment.DIRECTORY_DCIM), FOLDER);
        folder.mkdirs();
        File copy = new File(folder, name);
        try (OutputStream target = new FileOutputStream(copy)) {
            write(file, target);
        } catch (IOException error) {
            copy.delete();
            throw error;
        }
        MediaScannerConnection.scanFile(getContext(), new String[] { copy.getPath() }, null, null);
    }

    private void write(File file, OutputStream target) throws IOException {
        try (InputStream source = new FileInputStream(file)) {
            byte[] part = new byte[1 << 16];
            for (int length = source.read(part); length > 0; length = source.read(part)) target.write(part, 0, length);
        }
    }
}
