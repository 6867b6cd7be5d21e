package com.quvimora.app;

import android.net.nsd.NsdManager;
import android.net.nsd.NsdServiceInfo;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.ArrayDeque;
import java.util.Queue;

/** Tells, as "found", the name and the IP address of every service of a type that the local network announces. */
@CapacitorPlugin
public class ServiceFinder extends Plugin {

    private Search search;

    /** Before Android 14 a phone looks up one address at a time. */
    private final Queue<NsdServiceInfo> unresolved = new ArrayDeque<>();

    private boolean isResolving;

    /** Ends the search before. */
    @PluginMethod
    public synchronized void start(PluginCall call) {
        end();
        search = new Search();
        manager().discoverServices(call.getString("type"), NsdManager.PROTOCOL_DNS_SD, search);
        call.resolve();
    }

    @PluginMethod
    public synchronized void stop(PluginCall call) {
        end();
        call.resolve();
    }

    @Override
    protected synchronized void handleOnDestroy() {
        end();
    }

    private void end() {
        if (search != null) manager().stopServiceDiscovery(search);
        search = null;
        unresolved.clear();
    }

    private NsdManager manager() {
        return getContext().getSystemService(NsdManager.class);
    }

    private synchronized void resolve(NsdServiceInfo service) {
        unresolved.add(service);
        if (!isResolving) resolveNext();
    }

    private synchronized void resolveNext() {
        NsdServiceInfo service = unresolved.poll();
        isResolving = service != null;
        if (isResolving) manager().resolveService(service, new Resolution());
    }

    private class Resolution implements NsdManager.ResolveListener {

        @Override
        public void onServiceResolved(NsdServiceInfo service) {
            JSObject found = new JSObject().put("name", service.getServiceName());
            if (service.getHost() != null) found.put("ip", service.getHost().getHostAddress());
            notifyListeners("found", found);
            resolveNext();
        }

        @Override
        public void onResolveFailed(NsdServiceInfo service, int reason) {
            resolveNext();
        }
    }

    private class Search implements NsdManager.DiscoveryListener {

        @Override
        public void onServiceFound(NsdServiceInfo service) {
            resolve(service);
        }

        @Override
        public void onServiceLost(NsdServiceInfo service) {}

        @Override
        public void onDiscoveryStarted(String type) {}

        @Override
        public void onDiscoveryStopped(String type) {}

        /** Android has forgotten it then, and would refuse to stop it. */
        @Override
        public void onStartDiscoveryFailed(String type, int reason) {
            synchronized (ServiceFinder.this) {
                if (search == this) search = null;
            }
        }

        @Override
        public void onStopDiscoveryFailed(String type, int reason) {}
    }
}
