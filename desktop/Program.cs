/*
 * Parses the arguments and ends in an exit code: help wins over baking, baking over the main loop.
 */
using WrackleDesktop;

if (!Options.TryParse(args, out var options, out var fault))
{
    Console.Error.WriteLine(fault);
    return ExitCode.WrongOptions;
}
if (options.Help)
{
    Console.WriteLine(Options.Usage);
    return ExitCode.Fine;
}
return options.Bake is { } folder ? GameContent.Bake(folder) : new MainLoop(options).Run();
