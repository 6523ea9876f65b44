using static WrackleDesktop.OpenAl;

namespace WrackleDesktop;

/// <summary>
/// The way to the speakers. Without one, or when it gets lost, there is silence, and every few seconds it is looked for again:
/// on a worker, since a sleeping sound system may take a second to answer.
/// </summary>
sealed unsafe class SoundDevice : IDisposable
{
    const float SecondsBetweenTries = 3;

    readonly bool _isLoopback;
    readonly string? _name;
    nint _device;
    nint _context;
    Task? _search;
    float _nextCheck;
    bool _isPaused;
    bool _isMissed;

    SoundDevice(bool isLoopback, string? name) => (_isLoopback, _name) = (isLoopback, name);

    /// <summary>Ends every list of attributes: a device that takes floats would clip without a limiter.</summary>
    static ReadOnlySpan<int> Limited => [OutputLimiter, 1, 0];

    /// <summary>The one that the player's system prefers, unless a name is given.</summary>
    public static SoundDevice Named(string? name = null) => new(isLoopback: false, name);

    /// <summary>Renders into arrays instead of speakers.</summary>
    public static SoundDevice Loopback(int rate)
    {
        var device = new SoundDevice(isLoopback: true, name: null) { _device = alcLoopbackOpenDeviceSOFT(0) };
        device.MakeContext([FormatChannels, Stereo, FormatType, Float, Frequency, rate, Hrtf, 0]);
        return device;
    }

    /// <summary>Whether anything can be played now.</summary>
    public bool IsReady()
    {
        if (_isLoopback) return true;
        if (_search is { IsCompleted: false }) return false;
        if (_search is { Exception.InnerException: { } error })
        {
            // The library itself is missing or broken: that won't mend in play.
            Log.Warning($"There will be no sound: {error.Message}");
            _nextCheck = float.PositiveInfinity;
        }
        _search = null;
        if (Clock.RealNow < _nextCheck) return _context != 0;
        _nextCheck = Clock.RealNow + SecondsBetweenTries;
        if (_context != 0 && IsConnected()) return true;
        _search = Task.Run(_context == 0 ? Open : Reopen);
        return false;
    }

    /// <summary>A minimised game is quiet.</summary>
    public void Pause(bool paused)
    {
        if (_isPaused == paused || _isLoopback) return;
        _isPaused = paused;
        if (paused) alcDevicePauseSOFT(_device);
        else alcDeviceResumeSOFT(_device);
    }

    /// <summary>The next samples of a loopback device, left and right in turn.</summary>
    public void Render(Span<float> samples)
    {
        fixed (float* first = samples) alcRenderSamplesSOFT(_device, first, samples.Length / 2);
    }

    bool IsConnected()
    {
        alcGetIntegerv(_device, Connected, 1, out var connected);
        return connected != 0;
    }

    void Open()
    {
        AlsaMessages.Silence();
        _device = alcOpenDevice(_name);
        if (_device != 0) MakeContext([]);
        else if (!_isMissed) Log.Info("There is no sound device: all is silent until there is one");
        _isMissed = true;
    }

    /// <summary>Moves all that plays to whichever device is there now.</summary>
    void Reopen()
    {
        var reopen = (delegate* unmanaged<nint, nint, int*, byte>)alcGetProcAddress(_device, "alcReopenDeviceSOFT");
        if (reopen == null) return;
        fixed (int* first = Limited) reopen(_device, 0, first);
    }

    void MakeContext(ReadOnlySpan<int> attributes)
    {
        fixed (int* first = (int[])[.. attributes, .. Limited]) _context = alcCreateContext(_device, first);
        alcMakeContextCurrent(_context);
        // A loop must still be there when the device comes back.
        alDisable(StopSourcesOnDisconnect);
    }

    public void Dispose()
    {
        // Whoever still searches ends with the process: closing would wait for it.
        if (_device == 0 || _search is { IsCompleted: false }) return;
        alcMakeContextCurrent(0);
        if (_context != 0) alcDestroyContext(_context);
        alcCloseDevice(_device);
        (_device, _context) = (0, 0);
    }
}
