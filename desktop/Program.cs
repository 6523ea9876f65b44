using WrackleDesktop;

if (!Options.TryParse(args, out var options, out var fault))
{
    Console.Error.WriteLine(fault);
    return ExitCode.WrongOptions;
}
return new MainLoop(options).Run();
