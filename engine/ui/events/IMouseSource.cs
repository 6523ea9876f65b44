using System.Numerics;

namespace Keel;

/// <summary>Something that points and clicks at the UI as a mouse does; see <see cref="InputModule.MouseSource"/>.</summary>
public interface IMouseSource
{
    bool Enabled { get; }

    Vector2 ScreenPosition { get; }

    bool GetButton(MouseButton button);

    bool GetButtonDown(MouseButton button);

    bool GetButtonUp(MouseButton button);
}
