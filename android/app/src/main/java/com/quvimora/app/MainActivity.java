package com.quvimora.app;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
