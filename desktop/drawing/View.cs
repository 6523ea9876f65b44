namespace WrackleDesktop;

/// <summary>From where the world is painted: a camera, or what stands in for one, as behind the mirror of the sea.</summary>
readonly record struct View(Matrix4x4 ToClip, Vector3 Eye, Vector3 Focus, Quaternion Turn, int Layers)
{
    const float FarthestFocus = 80;

    float Zoom { get; init; }
    bool IsOrthographic { get; init; }

    public static View Of(Camera camera)
    {
        var (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        // What the player looks at lies where the middle of the image meets the water.
        var distance = ahead.Y < -0.01f ? Math.Min(-eye.Y / ahead.Y, FarthestFocus) : FarthestFocus;
        return new(camera.ToClipMatrix, eye, eye + ahead * Math.Max(distance, 1), camera.Transform.Rotation, camera.Layers)
        {
            Zoom = camera.ProjectionMatrix.M22 * 720 / 2,
            IsOrthographic = camera.IsOrthographic,
        };
    }

    /// <summary>In a window 720 high: a larger one needs no more triangles.</summary>
    public float PixelsPerMetre(float distance) => IsOrthographic ? Zoom : Zoom / distance;

    /// <summary>Upside down, so that what was clockwise isn't any more.</summary>
    public bool IsFlipped { get; init; }

    public Frustum Frustum => new(ToClip);

    public void Fill(ref SceneData data)
    {
        data.ToClip = ToClip;
        Matrix4x4.Invert(ToClip, out data.FromClip);
        data.Camera = new(Eye, Clock.UnscaledNow);
    }
}
