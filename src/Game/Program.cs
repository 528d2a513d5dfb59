return args is ["preview", .. var options] ? Launcher.Preview.Run(options) : 0;
