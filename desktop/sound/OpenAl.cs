using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>The functions of the sound library that we call, by their own names.</summary>
static unsafe partial class OpenAl
{
    const string Library = "openal";

    public const int SourceRelative = 0x202, Pitch = 0x1003, Position = 0x1004, Looping = 0x1007, Buffer = 0x1009, Gain = 0x100A,
        Orientation = 0x100F, SourceState = 0x1010, Playing = 0x1012, Paused = 0x1013, RolloffFactor = 0x1021,
        SecondOffset = 0x1024, SampleOffset = 0x1025,
        Mono16 = 0x1101, Stereo16 = 0x1103, SourceRadius = 0x1031, StopSourcesOnDisconnect = 0x19AB, Connected = 0x313,
        Frequency = 0x1007, FormatChannels = 0x1990, FormatType = 0x1991, Stereo = 0x1501, Float = 0x1406, Hrtf = 0x1992,
        OutputLimiter = 0x199A;

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint alcOpenDevice(string? name);

    [LibraryImport(Library)]
    [return: MarshalAs(UnmanagedType.U1)]
    public static partial bool alcCloseDevice(nint device);

    [LibraryImport(Library)]
    public static partial nint alcCreateContext(nint device, int* attributes);

    [LibraryImport(Library)]
    [return: MarshalAs(UnmanagedType.U1)]
    public static partial bool alcMakeContextCurrent(nint context);

    [LibraryImport(Library)]
    public static partial void alcDestroyContext(nint context);

    [LibraryImport(Library)]
    public static partial void alcGetIntegerv(nint device, int name, int size, out int value);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint alcGetProcAddress(nint device, string name);

    [LibraryImport(Library)]
    public static partial void alcDevicePauseSOFT(nint device);

    [LibraryImport(Library)]
    public static partial void alcDeviceResumeSOFT(nint device);

    [LibraryImport(Library)]
    public static partial nint alcLoopbackOpenDeviceSOFT(nint name);

    [LibraryImport(Library)]
    public static partial void alcRenderSamplesSOFT(nint device, float* samples, int count);

    [LibraryImport(Library)]
    public static partial void alGenSources(int count, uint* sources);

    [LibraryImport(Library)]
    public static partial void alGenBuffers(int count, out uint buffer);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial void alDeleteBuffers(int count, in uint buffer);

    [LibraryImport(Library)]
    public static partial void alBufferData(uint buffer, int format, short* samples, int bytes, int rate);

    [LibraryImport(Library)]
    public static partial void alSourcei(uint source, int name, int value);

    [LibraryImport(Library)]
    public static partial void alSourcef(uint source, int name, float value);

    [LibraryImport(Library)]
    public static partial void alSource3f(uint source, int name, float x, float y, float z);

    [LibraryImport(Library)]
    public static partial void alGetSourcei(uint source, int name, out int value);

    [LibraryImport(Library)]
    public static partial void alSourcePlayv(int count, uint* sources);

    [LibraryImport(Library)]
    public static partial void alSourcePause(uint source);

    [LibraryImport(Library)]
    public static partial void alSourceStop(uint source);

    [LibraryImport(Library)]
    public static partial void alListenerf(int name, float value);

    [LibraryImport(Library)]
    public static partial void alListener3f(int name, float x, float y, float z);

    [LibraryImport(Library)]
    public static partial void alListenerfv(int name, float* values);

    [LibraryImport(Library)]
    public static partial void alDisable(int capability);

    [LibraryImport(Library)]
    public static partial void alDeferUpdatesSOFT();

    [LibraryImport(Library)]
    public static partial void alProcessUpdatesSOFT();
}
