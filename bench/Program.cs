/*
 * Chooses by the first argument between the commands of this project and the benchmarks. A command
 * ends the program with its own exit code or 0; whatever matches no command goes to
 * BenchmarkDotNet.
 */
using System.Reflection;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

// The pattern wants exactly one argument; with more, the call falls through to the benchmarks.
if (args is ["cold-content"])
{
    Wrackle.Bench.ColdContent.Run();
    return 0;
}

if (args is ["streaming"])
{
    Wrackle.Bench.StreamingBench.Run();
    return 0;
}

// The command gets only what follows its name.
if (args is ["voyage", .. var options]) return Wrackle.Bench.VoyageCommand.Run(options);
if (args is ["careless", .. var whims]) return Wrackle.Bench.CarelessCommand.Run(whims);
if (args is ["mutate", .. var damage]) return Wrackle.Bench.MutateCommand.Run(damage);
if (args is ["loudness", .. var choice]) return Wrackle.Bench.LoudnessCommand.Run(choice);
if (args is ["town", .. var townOptions]) return Wrackle.Bench.TownCommand.Run(townOptions);
if (args is ["icon"]) return Wrackle.Bench.IconCommand.Run();

// In this process: the build rules of the repository don't suit the projects that the tool would make.
var config = DefaultConfig.Instance
    .AddDiagnoser(MemoryDiagnoser.Default)
    .AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
    .WithArtifactsPath(Path.Combine(AppContext.BaseDirectory, "results"));
// The arguments are passed on whole, so BenchmarkDotNet's own options, such as --filter, work
// here.
BenchmarkSwitcher.FromAssembly(Assembly.GetExecutingAssembly()).Run(args, config);
return 0;
