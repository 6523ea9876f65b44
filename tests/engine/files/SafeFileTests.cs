using Microsoft.Win32.SafeHandles;

namespace Wrackle.Tests;

public class SafeFileTests
{
    [Fact]
    public void A_disk_that_refuses_what_it_had_accepted_is_heard_and_one_without_such_a_check_still_takes_files()
    {
        if (OperatingSystem.IsWindows()) return;
        using (var device = File.OpenHandle("/dev/null", access: FileAccess.Write)) SafeFile.FlushToDisk(device);
        using var refusing = new SafeFileHandle(int.MaxValue, ownsHandle: false);
        Assert.Throws<IOException>(() => SafeFile.FlushToDisk(refusing));
    }
}
