using Wrackle.Tests;

namespace Wrackle.Bench;

/// <summary>Loads numbered mutations of a save: each must be refused, or give a town in which nothing is wrong.</summary>
static class MutateCommand
{
    public static int Run(string[] args)
    {
        if (args is not [var save, var from, var many, .. var member] || !int.TryParse(from, out var first)
            || !int.TryParse(many, out var count))
        {
            Console.Error.WriteLine("mutate SAVE.wv FIRST COUNT [MEMBER]");
            return 2;
        }
        // Of a single one, all that it logs is shown.
        if (count > 1) Console.SetError(TextWriter.Null);
        using var trial = new SaveTrial(save);
        var mutator = new SaveMutator(File.ReadAllBytes(save), member.FirstOrDefault(""));
        var (refused, unsound) = (0, 0);
        foreach (var number in Enumerable.Range(first, count))
        {
            var (file, change) = mutator.Mutate(number);
            // Before the load, which may never end.
            Console.Write($"{number} {change}: ");
            var (isRefused, faults) = trial.Try(file);
            Console.WriteLine(faults is [var fault, ..] ? $"UNSOUND {fault}" : isRefused ? "refused" : "sound");
            if (faults.Count > 0) unsound++;
            else if (isRefused) refused++;
        }
        Console.WriteLine($"mutations {count}, sound {count - refused - unsound}, refused {refused}, unsound {unsound}");
        return unsound == 0 ? 0 : 1;
    }
}
