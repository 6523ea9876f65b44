/*
 * Times Content.Load on generated YAML in a process that has loaded nothing before, which is why
 * it takes two runs. The first run finds no folder, writes 340 files and stops; later runs find it
 * and measure. Good and Part are the types that the written text fills, so their fields and
 * WriteGood have to change together.
 */
using System.Diagnostics;

namespace Wrackle.Bench;

/// <summary>
/// How long a fresh process takes to load 5 MB of content: <c>dotnet run -c Release --project bench -- cold-content</c>.
/// Wanted: under 300 ms on 8 cores.
/// </summary>
static class ColdContent
{
    public sealed class Good : Asset
    {
        [Authored] public float Weight;
        [Authored] public Color Paint;
        [Authored] public Good? MadeOf;
        [Authored] public List<Part> Parts = [];
        [Authored] public Dictionary<string, int> Uses = [];
        [Authored] public string Notes = "";
        [Authored] public Vector3 Size;
    }

    public sealed class Part
    {
        [Authored] public Good Kind = null!;
        [Authored] public int Count;
        [Authored] public DayOfWeek Day;
    }

    public static void Run()
    {
        // The folder's existence is the only test for finished content. After a change to Write or
        // WriteGood, delete the folder, or the old text is measured.
        var folder = Path.Combine(Path.GetTempPath(), "wrackle-bench-content");
        if (!Directory.Exists(folder))
        {
            Write(folder);
            Console.WriteLine("The content is written; run it again to measure.");
            return;
        }
        // The time includes entering the region without garbage collection, and also counting the
        // assets, since the count is evaluated before the elapsed time is read.
        var watch = Stopwatch.StartNew();
        // As the game does when it starts.
        GC.TryStartNoGCRegion(200_000_000);
        Content.Folder = folder;
        Content.Load();
        Console.WriteLine($"{Assets.All<Asset>().Count()} assets in {watch.ElapsedMilliseconds} ms");
    }

    static void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        for (var file = 0; file < 340; file++)
        {
            using var text = new StreamWriter(Path.Combine(folder, $"goods{file}.yaml"));
            // Ten goods to a file: file 2 holds good20 to good29.
            for (var i = file * 10; i < file * 10 + 10; i++) WriteGood(text, i);
        }
    }

    static void WriteGood(StreamWriter text, int i)
    {
        // The madeOf reference points to an earlier good, as good7 to good3; good0 names itself.
        text.WriteLine($"""
            ColdContent.Good good{i}:
              weight: {i % 100}.5
              paint: f4a261
              madeOf: good{i / 2}
              size: 1 2.5 {i % 9}
              notes: >-
                {string.Join(' ', Enumerable.Repeat("A plank that drifted by and was dried on the deck.", 10))}
              parts:
            """);
        // 3400 is 340 files times 10 goods and must follow them, or references would name goods
        // that don't exist. Good 3399 with part 7 gives 23800 % 3400, so good0: references also
        // cross files and point both ways.
        for (var part = 0; part < 12; part++)
            text.WriteLine($"    - kind: good{(i * 7 + part) % 3400}\n      count: {part}\n      day: Friday");
        text.WriteLine("  uses:");
        for (var use = 0; use < 12; use++) text.WriteLine($"    purpose_number_{use}: {use * i}");
        // With two dollar signs single braces are plain YAML and double ones hold values.
        text.WriteLine($$"""

            Template house{{i}}:
              House.Building: { places: {{i % 9}} }
              /Front:
                position: 0 0 {{i}}
                House.Wall: { building: /, size: 1 2 3, paint: white }

            """);
    }
}
