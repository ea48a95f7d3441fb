using System.Threading;
using System.Threading.Tasks;

namespace Quendrix.Testing;

/// <summary>Sends an answer in the way that a <see cref="Trouble"/> asks for.</summary>
static class TroubledAnswer
{
    const int SlowSteps = 20;

    /// <summary>Carries out the troubles that take the place of the answer. False for all others.</summary>
    public static async Task<bool> Refuse(HttpContext context, Trouble trouble)
    {
        if (trouble == Trouble.Silence) await Task.Delay(Timeout.Infinite, context.RequestAborted);
        while (trouble == Trouble.Endless) await context.Response.Body.WriteAsync(new byte[1 << 16], context.RequestAborted);
        if (trouble is not (Trouble.NotFound or Trouble.GatewayTimeout)) return false;
        context.Response.StatusCode = trouble == Trouble.GatewayTimeout ? 504 : 404;
        return true;
    }

    /// <param name="bytes">Null for "not found".</param>
    public static async Task Send(HttpContext context, byte[]? bytes, DateTime modified, Trouble trouble)
    {
        var response = context.Response;
        if (bytes == null)
        {
            response.StatusCode = 404;
            return;
        }
        response.ContentLength = bytes.Length;
        response.Headers.LastModified = (modified - TimeSpan.FromDays(trouble == Trouble.WrongDate ? 1 : 0)).ToString("R");
        if (trouble == Trouble.Slow) await SendSlowly(context, bytes);
        // When less than the announced length was written, Kestrel closes the connection.
        else if (trouble is Trouble.Stall or Trouble.CutOff) await response.Body.WriteAsync(bytes.AsMemory(0, bytes.Length / 2));
        else await response.Body.WriteAsync(trouble == Trouble.Damage ? Damaged(bytes) : bytes);
        if (trouble == Trouble.Stall) await Task.Delay(Timeout.Infinite, context.RequestAborted);
    }

    static async Task SendSlowly(HttpContext context, byte[] bytes)
    {
        for (var step = 0; step < SlowSteps; step++)
        {
            int from = (int)((long)bytes.Length * step / SlowSteps), to = (int)((long)bytes.Length * (step + 1) / SlowSteps);
            await context.Response.Body.WriteAsync(bytes.AsMemory(from, to - from));
            await Task.Delay(100, context.RequestAborted);
        }
    }

    static byte[] Damaged(byte[] original)
    {
        byte[] bytes = [.. original];
        // These break JSON wherever they fall. Other letters inside a text could not be noticed: it has no checksum.
        var noise = "\"#\"#\"#\"#"u8;
        for (var i = 0; i < noise.Length && bytes.Length / 2 + i < bytes.Length; i++) bytes[bytes.Length / 2 + i] = noise[i];
        return bytes;
    }
}
