return args is [Wrackle.Tests.EndlessSaver.Command, var folder] ? Wrackle.Tests.EndlessSaver.SaveEndlessly(folder) : 0;
