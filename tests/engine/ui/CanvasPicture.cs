using SkiaSharp;

namespace Wrackle.Tests;

/// <summary>
/// Paints the canvases in play into a picture without a window: for looking at, and for tests of what is to be seen.
/// </summary>
static class CanvasPicture
{
    static readonly SKRuntimeEffect BoxShader = SKRuntimeEffect.CreateShader(BoxShaderText, out var errors)
        ?? throw new InvalidOperationException(errors);

    static string? Folder => Environment.GetEnvironmentVariable("WRACKLE_PICTURES");

    public static bool IsWanted => Folder is { Length: > 0 };

    /// <summary>The pictures of things, which only a look at them needs.</summary>
    public static void Prepare()
    {
        if (!IsWanted) return;
        App.CacheFolder = Path.Combine(Path.GetTempPath(), $"wrackle-tests-{Environment.UserName}");
        Models.Open(Path.Combine(Content.Folder, "models"));
        Icons.Paint();
    }

    /// <summary>Written to the folder that WRACKLE_PICTURES names; nowhere without it.</summary>
    public static void Save(string name, SKColor? ground = null)
    {
        if (!IsWanted) return;
        using var texture = Paint(ground);
        using var file = File.Create(Path.Combine(Folder!, name + ".png"));
        texture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public static SKBitmap Paint(SKColor? ground = null)
    {
        Ui.UpdateLayout();
        var texture = new SKBitmap((int)Screen.Size.X, (int)Screen.Size.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(texture);
        canvas.Clear(ground ?? new SKColor(0x5f, 0xb4, 0xc4));
        // The screen's y points up.
        canvas.Scale(1, -1, 0, texture.Height / 2f);
        foreach (var shown in Ui.Drawn)
            if (shown.Space == CanvasSpace.Screen) Paint(canvas, shown.Drawing);
        return texture;
    }

    static void Paint(SKCanvas canvas, DrawList list)
    {
        foreach (var quad in list.Quads)
        {
            if (quad.Kind == DrawKind.List)
            {
                Paint(canvas, ((Canvas)quad.Source).Drawing);
                continue;
            }
            canvas.Save();
            if (quad.Clip > 0)
            {
                var clip = list.Clips[quad.Clip];
                canvas.ClipRoundRect(new(new(clip.Area.X, clip.Area.Y, clip.Area.Max.X, clip.Area.Max.Y), clip.Radius),
                    antialias: true);
            }
            Paint(canvas, quad);
            canvas.Restore();
        }
    }

    static void Paint(SKCanvas canvas, in DrawQuad quad)
    {
        // From a square of side 1 whose y points down to the quad.
        var corner = quad.Origin + quad.Up;
        canvas.Concat(new SKMatrix(quad.Across.X, -quad.Up.X, corner.X, quad.Across.Y, -quad.Up.Y, corner.Y, 0, 0, 1));
        if (quad.Sweep < 1)
        {
            using var wedge = new SKPathBuilder();
            wedge.MoveTo(0.5f, 0.5f);
            wedge.ArcTo(new(-1, -1, 2, 2), -90, 360 * quad.Sweep, false);
            wedge.Close();
            using var path = wedge.Detach();
            canvas.ClipPath(path, SKClipOperation.Intersect, true);
        }
        var tint = Color.Unpack(quad.Tint);
        switch (quad.Kind)
        {
            case DrawKind.Box: PaintBox(canvas, quad, (BoxLook)quad.Source, tint); break;
            case DrawKind.Texture: PaintTexture(canvas, quad, (Texture)quad.Source, tint); break;
            case DrawKind.Glyph: PaintGlyph(canvas, quad, (FontFace)quad.Source, tint); break;
        }
    }

    static void PaintGlyph(SKCanvas canvas, in DrawQuad quad, FontFace face, Color tint)
    {
        using var font = new SKFont(face.Typeface, 64) { Subpixel = true, Hinting = SKFontHinting.None, LinearMetrics = true };
        using var paint = new SKPaint { Color = ToSkia(tint), IsAntialias = true };
        if (quad.Stroke > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = quad.Stroke * 2 * 64;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        using var path = font.GetGlyphPath(quad.Glyph);
        if (path is null) return;
        canvas.Translate(0, 1);
        canvas.Scale(1 / 64f);
        canvas.DrawPath(path, paint);
    }

    static void PaintTexture(SKCanvas canvas, in DrawQuad quad, Texture texture, Color tint)
    {
        if (texture.Pixels is not { } pixels) return;
        unsafe
        {
            fixed (byte* start = pixels)
            {
                using var image = SKImage.FromPixelCopy(
                    new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)start);
                using var filter = SKColorFilter.CreateBlendMode(ToSkia(tint),
                    quad.Stroke > 0 ? SKBlendMode.SrcIn : SKBlendMode.Modulate);
                using var paint = new SKPaint { ColorFilter = filter, IsAntialias = true };
                var part = quad.Part;
                canvas.DrawImage(image, new SKRect(part.X, part.Y, part.Max.X, part.Max.Y), new SKRect(0, 0, 1, 1),
                    new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
            }
        }
    }

    static void PaintBox(SKCanvas canvas, in DrawQuad quad, BoxLook look, Color tint)
    {
        var size = quad.Part.Size;
        canvas.Scale(1 / size.X, 1 / size.Y);
        using var values = new SKRuntimeEffectUniforms(BoxShader);
        values["size"] = new[] { size.X, size.Y };
        values["radius"] = MathF.Min(look.Radius, MathF.Min(size.X, size.Y) / 2);
        values["edge"] = look.OutlineWidth / 2;
        values["wave"] = look.Wave;
        values["shadow"] = new[] { look.Shadow, look.ShadowDrop, look.ShadowSoftness };
        values["grain"] = (float)look.Grain;
        values["pixel"] = size.X / quad.Across.Length();
        values["fill"] = ToArray(look.Fill);
        values["line"] = ToArray(look.OutlineWidth > 0 ? look.Outline : look.Fill);
        values["tint"] = ToArray(tint);
        using var shader = BoxShader.ToShader(values);
        using var paint = new SKPaint { Shader = shader };
        var margin = look.ShadowSoftness + look.ShadowDrop + look.OutlineWidth;
        canvas.DrawRect(new(-margin, -margin, size.X + margin, size.Y + margin), paint);
    }

    static float[] ToArray(Color color) => [color.R, color.G, color.B, color.A];

    static SKColor ToSkia(Color color) =>
        new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255), (byte)(color.A * 255));

    const string BoxShaderText = """
        uniform float2 size;
        uniform float radius, edge, wave, grain, pixel;
        uniform float3 shadow;
        uniform float4 fill, line, tint;

        float hash(float2 p) { p = fract(p * float2(123.34, 456.21)); p += dot(p, p + 45.32); return fract(p.x * p.y); }

        float noise(float2 p) {
            float2 i = floor(p), f = fract(p);
            f = f * f * (3 - 2 * f);
            return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
        }

        float box(float2 p, float2 reach, float r) {
            float2 q = abs(p) - reach + r;
            return min(max(q.x, q.y), 0) + length(max(q, 0)) - r;
        }

        float3 wood(float3 color, float2 at, float seed) {
            float boards = max(1, floor(size.y / 30 + 0.5)), high = size.y / boards;
            float board = floor(at.y / high), y = fract(at.y / high) * high;
            color *= 0.94 + 0.12 * hash(float2(board, seed));
            float lines = noise(float2(at.x * 0.012 + board * 7 + seed, at.y * 0.55))
                + 0.5 * noise(float2(at.x * 0.05 + board * 3, at.y * 1.3));
            color *= 0.90 + 0.14 * lines;
            float ring = abs(fract(noise(float2(at.x * 0.006 + board * 11, y * 0.09 + board)) * 5) - 0.5);
            color *= 1 - 0.07 * smoothstep(0.12, 0, ring);
            if (boards > 1) {
                color *= mix(0.62, 1, smoothstep(0, 1.6, y));
                color *= 1 + 0.10 * smoothstep(3.6, 1.8, y) * step(1.6, y);
            }
            return color;
        }

        half4 main(float2 at) {
            float seed = fract(size.x * 0.0137 + size.y * 0.0719) * 40;
            float2 middle = at - size / 2;
            float away = box(middle, size / 2, radius) + (noise(at * 0.06 + seed) - 0.5) * wave;
            float3 color = fill.rgb;
            float down = at.y / size.y;
            if (grain > 0.5 && grain < 1.5) color = wood(color, at, seed);
            else if (grain > 1.5 && grain < 2.5) {
                color *= 0.985 + 0.03 * noise(at * 0.5) + 0.02 * noise(at * 0.05 + seed);
                color *= (1.01 - 0.05 * down) * mix(0.88, 1, smoothstep(0, -9, away));
            }
            else if (grain > 2.5 && grain < 3.5) color *= mix(0.80, 1.03, smoothstep(0, 0.22, down));
            else if (grain > 3.5) color *= mix(1.10, 0.90, down);
            if (grain > 0.5 && grain < 1.5 || grain > 3.5) {
                float inner = smoothstep(edge + 2.2, edge + 0.6, -away) * step(0, -away);
                color += inner * clamp(-middle.y / (size.y / 2) * 3, -1, 1) * (grain > 3.5 ? 0.16 : 0.10);
            }
            float soft = 0.6 * pixel;
            float onLine = smoothstep(-edge - soft, -edge + soft, away);
            float body = mix(fill.a, line.a, onLine) * smoothstep(edge + soft, edge - soft, away);
            color = mix(color, line.rgb, fill.a > 0 ? onLine : 1);
            float below = shadow.x > 0
                ? shadow.x * smoothstep(shadow.z, -2, box(middle - float2(0, shadow.y), size / 2, radius)) * fill.a
                : 0;
            below *= below / max(shadow.x, 0.01);
            float whole = body + below * (1 - body);
            float3 mixed = mix(float3(0.10, 0.06, 0.05), color * tint.rgb, body / max(whole, 0.001));
            return half4(half3(mixed), 1) * half(whole * tint.a);
        }
        """;
}
