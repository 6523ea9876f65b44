using System.Diagnostics;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Wrackle.Tests;

public class SafeFileTests
{
    [LinuxFact]
    public void A_disk_that_refuses_what_it_had_accepted_is_heard_and_one_without_such_a_check_still_takes_files()
    {
        using (var device = File.OpenHandle("/dev/null", access: FileAccess.Write)) SafeFile.FlushToDisk(device);
        using var refusing = new SafeFileHandle(int.MaxValue, ownsHandle: false);
        Assert.Throws<IOException>(() => SafeFile.FlushToDisk(refusing));
    }

    /// <summary>Its name is longer than the system takes, which only renaming a folder above it can bring about.</summary>
    [LinuxFact]
    public void One_folder_that_cant_be_read_is_skipped_when_what_killed_writes_left_is_removed()
    {
        var root = Directory.CreateTempSubdirectory().FullName;
        var longName = new string('n', 250);
        var deep = root;
        while (deep.Length < 3700) deep = Path.Combine(deep, longName);
        Directory.CreateDirectory(deep);
        var (data, aside) = (Path.Combine(deep, new string('d', 4030 - deep.Length)), Path.Combine(root, "aside"));
        Directory.CreateDirectory(Path.Combine(aside, longName));
        Directory.CreateDirectory(Path.Combine(aside, "s"));
        var left = $"s/s.{Guid.NewGuid():N}.tmp";
        File.WriteAllText(Path.Combine(aside, left), "");
        Directory.Move(aside, data);
        SafeFile.RemoveLeftovers(data);
        Directory.Move(data, aside);
        Assert.False(File.Exists(Path.Combine(aside, left)));
        Directory.Delete(root, recursive: true);
    }

    /// <summary>The system keeps this one from its administrator, too.</summary>
    [LinuxFact]
    public void A_file_that_nobody_may_read_is_refused_at_once()
    {
        var start = Stopwatch.GetTimestamp();
        Assert.Throws<UnauthorizedAccessException>(() => SafeFile.Read("/sys/bus/platform/drivers_probe", mostBytes: 10_000));
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 0.5);
    }

    /// <summary>Only Windows keeps a file from being replaced meanwhile.</summary>
    [Fact]
    public async Task A_file_is_read_and_replaced_as_soon_as_a_virus_scanner_lets_go_of_it()
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, "old");
        Assert.Equal("old", await WhileHeld(() => Encoding.UTF8.GetString(SafeFile.Read(path, mostBytes: 10))));
        await WhileHeld(() =>
        {
            SafeFile.Write(path, "new"u8);
            return true;
        });
        Assert.Equal("new", File.ReadAllText(path));
        File.Delete(path);

        async Task<T> WhileHeld<T>(Func<T> act)
        {
            var scanner = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None);
            var acting = Task.Run(act);
            await Task.Delay(200);
            scanner.Dispose();
            return await acting;
        }
    }
}
