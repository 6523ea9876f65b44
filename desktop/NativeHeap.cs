using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>The memory of drivers and compilers, which the garbage collector knows nothing of.</summary>
static class NativeHeap
{
    /// <summary>Gives back to the system what was freed. Only Linux's C library needs to be told.</summary>
    public static unsafe void Trim()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
