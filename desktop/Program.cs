using WrackleDesktop;

if (!Options.TryParse(args, out var options, out var fault))
{
    Console.Error.WriteLine(fault);
    return ExitCode.WrongOptions;
}
return options.Bake is { } folder ? GameContent.Bake(folder) : new MainLoop(options).Run();
